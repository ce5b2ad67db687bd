using Benchmarks;

// One line a figure. Run it with "dotnet run -c Release --project tests/Benchmarks".
Content.Run();
Texts.Run();
