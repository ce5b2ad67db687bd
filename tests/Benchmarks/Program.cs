using Benchmarks;

// One line a figure, with its limit. Run it with "dotnet run -c Release --project tests/Benchmarks".
Starts.Run();
Content.Run();
Models.Run();
Texts.Run();
Worlds.Run();
Spaces.Run();
Hearing.Run();
Interfaces.Run();
return Figure.IsOneFarOff ? 1 : 0;
