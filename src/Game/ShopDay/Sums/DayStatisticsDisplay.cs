using Engine;
using Framework;

namespace Game;

/// <summary>A UI element that shows some part of one day's record.</summary>
public interface IDataVisualization
{
    void Apply(DayData data);
    void Hide();
}

/// <summary>A component that shows a day's record in every <see cref="IDataVisualization"/> below its object.</summary>
public sealed class DayStatisticsDisplay : Component
{
    /// <summary>Shows the record of a date. If none is stored, the visualizations are hidden.</summary>
    public void ShowOnDay(Date date)
    {
        StatisticsData.Instance.TryGet(date, out var data);
        foreach (var visualization in Object.GetAll<IDataVisualization>())
        {
            if (data is null) visualization.Hide();
            else visualization.Apply(data);
        }
    }
}
