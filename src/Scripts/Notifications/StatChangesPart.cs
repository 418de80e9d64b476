using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Notifications;

/// <summary>Tells which of the hero's values have risen or fallen, when no window shows them.</summary>
public sealed class StatChangesPart : DefaultPanel
{
    private const double Duration = 2.5;
    private const float RiseHeight = 16;

    /// <summary>Those that a player looks at. The greatest value of a range stands behind the least.</summary>
    private static readonly int[] ShownStats = [ExtPropIndexes.MinAttack + 1, ExtPropIndexes.MinMAttack + 1, ExtPropIndexes.MinDAttack + 1,
        ExtPropIndexes.MinDefense + 1, ExtPropIndexes.MinMDefense + 1, ExtPropIndexes.MaxLifeV, ExtPropIndexes.MaxMagicV];

    public UILabel Text = null!;

    private double _shownAt;

    /// <summary>What to say about two sheets of values, a line for each that differs; empty when nothing does.</summary>
    public static string DescribeChanges(double[]? before, double[]? now, int occupation)
    {
        if (before == null || now == null)
            return "";
        var lines = new List<string>();
        var known = Math.Min(before.Length, now.Length);
        foreach (var id in ShownStats)
            if (id < known && IsForClass(id, occupation) && (long)(int)now[id] - (int)before[id] is not 0 and var change)
                lines.Add($"[{(change > 0 ? TextColour.Good : TextColour.Bad)}]{NameOf(id)} {(change > 0 ? "+" : "−")}{Math.Abs(change)}[-]");
        return string.Join('\n', lines);
    }

    public override void OpenSound()
    {
    }

    public override void OnEnter(object?[] args)
    {
        _shownAt = GameTime.RealTime;
        Text.text = args is [string text, ..] ? text : "";
        Text.alpha = 0; // it is drawn once before its first step
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        // It waits until he has read a question, or how he was beaten.
        if (UIManager.Instance.HidesMessages || UIManager.Instance.HasOpenQuestion || Global.Data.GameScene is { IsDead: true }) _shownAt = GameTime.RealTime;
        var past = GameTime.RealTime - _shownAt;
        Text.alpha = (float)Math.Clamp(Math.Min(past * 6, (Duration - past) * 2), 0, 1);
        Text.Transform.LocalPosition = new System.Numerics.Vector3(0, (float)(past / Duration) * RiseHeight, 0);
        if (past >= Duration) Close();
    }

    /// <summary>A range has its name at its least value.</summary>
    private static string NameOf(int id) => ExtPropIndexes.ExtPropIndexChineseNames[id] is { Length: > 0 } name ? name : ExtPropIndexes.ExtPropIndexChineseNames[id - 1];

    private static bool IsForClass(int id, int occupation) => id switch
    {
        ExtPropIndexes.MinAttack + 1 => occupation == OccType.Warrior,
        ExtPropIndexes.MinMAttack + 1 => occupation == OccType.Magician,
        ExtPropIndexes.MinDAttack + 1 => occupation is not (OccType.Warrior or OccType.Magician),
        _ => true,
    };
}
