using Dawnmere.Scripts.Windows;

namespace Dawnmere.Scripts.Notifications;

/// <summary>Shows briefly which of the hero's stats have changed. Not used while a window is open.</summary>
public sealed class StatChangesPart : DefaultPanel
{
    private const double Duration = 2.5;
    private const float RiseHeight = 16;

    /// <summary>The stats that are shown. For ranges it is the maximum, which follows the minimum.</summary>
    private static readonly int[] ShownStats = [ExtPropIndexes.MinAttack + 1, ExtPropIndexes.MinMAttack + 1, ExtPropIndexes.MinDAttack + 1,
        ExtPropIndexes.MinDefense + 1, ExtPropIndexes.MinMDefense + 1, ExtPropIndexes.MaxLifeV, ExtPropIndexes.MaxMagicV];

    public UILabel Text = null!;

    private double _shownAt;

    /// <summary>Returns one line for each stat that has changed; empty if there is none.</summary>
    public static string DescribeChanges(double[]? before, double[]? now, int occupation)
    {
        if (before == null || now == null)
            return "";
        var lines = new List<string>();
        var known = Math.Min(before.Length, now.Length);
        foreach (var id in ShownStats)
            if (id < known && IsForClass(id, occupation) && (long)(int)now[id] - (int)before[id] is not 0 and var change)
                lines.Add(change > 0 ? $"[{TextColour.Good}]{NameOf(id)} +{change}[-]" : $"[{TextColour.Bad}]{NameOf(id)} −{-change}[-]");
        return string.Join('\n', lines);
    }

    public override void OpenSound()
    {
    }

    public override void OnEnter(object?[] args)
    {
        _shownAt = GameTime.RealTime;
        Text.text = args is [string text, ..] ? text : "";
        Text.alpha = 0; // the first frame is drawn before the first update
    }

    protected override void OnUpdate()
    {
        base.OnUpdate();
        // Starts when the player can see it: not behind a question or while the hero is dead.
        if (UIManager.Instance.HidesMessages || UIManager.Instance.HasOpenQuestion || Global.Data.GameScene is { IsDead: true })
            _shownAt = GameTime.RealTime;
        var past = GameTime.RealTime - _shownAt;
        Text.alpha = (float)Math.Clamp(Math.Min(past * 6, (Duration - past) * 2), 0, 1);
        Text.Transform.LocalPosition = new System.Numerics.Vector3(0, (float)(past / Duration) * RiseHeight, 0);
        if (past >= Duration) Close();
    }

    /// <summary>Returns the name of a stat. The name of a range is stored at its minimum.</summary>
    private static string NameOf(int id) =>
        ExtPropIndexes.ExtPropIndexChineseNames[id] is { Length: > 0 } name ? name : ExtPropIndexes.ExtPropIndexChineseNames[id - 1];

    private static bool IsForClass(int id, int occupation) => id switch
    {
        ExtPropIndexes.MinAttack + 1 => occupation == OccType.Warrior,
        ExtPropIndexes.MinMAttack + 1 => occupation == OccType.Magician,
        ExtPropIndexes.MinDAttack + 1 => occupation is not (OccType.Warrior or OccType.Magician),
        _ => true,
    };
}
