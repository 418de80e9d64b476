namespace Dawnmere.Game;

/// <summary>A red dot in the tree of red dots.</summary>
public sealed class ActivityTipItem
{
    public int type;

    private readonly PerRole<(bool IsActive, int Children)> _state = new();

    /// <summary>1 if this dot or one below it is lit, else 0.</summary>
    public int ActiveChildCount { get => _state.Value.Children; set => _state.Value.Children = value; }

    public ActivityTipItem? Parent;
    public readonly List<ActivityTipItem> Children = [];

    // Data for scripts
    public bool TaskRelative, LevelRelative, VIPRalative, TimeRelative;
    public List<(DateTime From, DateTime To)>? TimeList;
    public object? Data;

    /// <summary>Whether dots below never light this one.</summary>
    public bool Hide;

    /// <summary>What the leader must have reached before dots below light this one.</summary>
    public int NeedTaskID, NeedLevel, NeedVIPLevel;

    /// <summary>Called when the dot is updated.</summary>
    public ActivityTipEventHandler? Handler;

    /// <summary>Whether the dot is lit.</summary>
    public bool IsActive { get => _state.Value.IsActive; set => _state.Value.IsActive = value; }

    internal bool HasActiveChild => Children.Exists(static child => child.IsActive);

    internal bool MeetsRequirements(RoleData leader) => !Hide && (NeedLevel < 1 || leader.Level >= NeedLevel)
        && leader.CompletedMainTaskID >= NeedTaskID && leader.VIPLevel >= NeedVIPLevel;

    internal void NotifyHandler() => Handler?.Invoke(type, this);
}
