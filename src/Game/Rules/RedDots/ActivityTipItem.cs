namespace Dawnmere.Game;

/// <summary>One mark of the red-dot tree.</summary>
public sealed class ActivityTipItem
{
    public int type;

    private readonly PerRole<(bool IsActive, int Children)> _state = new();

    /// <summary>1 while the mark itself or one below it shines, else 0.</summary>
    public int ActiveChildCount { get => _state.Value.Children; set => _state.Value.Children = value; }

    public ActivityTipItem? Parent;
    public readonly List<ActivityTipItem> Children = [];

    // Notes of the scripts.
    public bool TaskRelative, LevelRelative, VIPRalative, TimeRelative;
    public List<(DateTime From, DateTime To)>? TimeList;
    public object? Data;

    /// <summary>It never shines.</summary>
    public bool Hide;

    /// <summary>What the leader has to have reached before it shines.</summary>
    public int NeedTaskID, NeedLevel, NeedVIPLevel;

    /// <summary>Whoever shows it.</summary>
    public ActivityTipEventHandler? Handler;

    /// <summary>Whether it has something for the player.</summary>
    public bool IsActive { get => _state.Value.IsActive; set => _state.Value.IsActive = value; }

    internal bool HasActiveChild => Children.Exists(static child => child.IsActive);

    internal bool MeetsRequirements(RoleData leader) => !Hide && (NeedLevel < 1 || leader.Level >= NeedLevel)
        && leader.CompletedMainTaskID >= NeedTaskID && leader.VIPLevel >= NeedVIPLevel;

    internal void NotifyHandler() => Handler?.Invoke(type, this);
}
