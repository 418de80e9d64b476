namespace UI;

/// <summary>Base class of most panels. It plays a sound when it opens, and supports a background image and tabs.</summary>
public class DefaultPanel : Panel
{
    public const string PRE_PATH = "NetImages/GameRes/Images/NetImgBackground/{0}";

    private const string DefaultBackground = "InterfaceBoard_A";
    private const int NoTipType = 22000001;

    public ShowNetImage? NetBackground;
    public OpenSoundType m_OpenSound = OpenSoundType.UI_Open;

    /// <summary>The tabs that were added by <see cref="InitTabItems"/>.</summary>
    [NotSerialized] public List<Content> items = [];

    public override void Enter(object?[] args)
    {
        base.Enter(args);
        OpenSound();
    }

    public virtual void OpenSound()
    {
        if (m_OpenSound != OpenSoundType.None)
            KyAudioManager.Instance.PlaySound(m_OpenSound.ToString().ToLowerInvariant());
    }

    public void RegisterUIEvent(EventType id, Action<EventObject> handler) => RegisterUIEvent((int)id, handler);

    /// <summary>Reopens the panel if the player changes the map while it is open, because its blurred background would still show the old
    /// map.</summary>
    /// <param name="args">Returns the arguments for reopening.</param>
    protected void ReopenAfterMapChange(Func<object?[]> args) => RegisterUIEvent(EventType.MapChangedSucceed, _ =>
    {
        var id = GetPanelId();
        var next = args();
        // A message box on top of this panel would end up behind the reopened panel.
        UIManager.Close(UIDefine.eMessageBox);
        UIManager.Close(id);
        UIManager.Instance.OpenAfterMapChange(id, next);
    });

    /// <summary>Loads a background image by name into the given control, or into the panel's own.</summary>
    public void SetBackground(string? backgroundName = null, ShowNetImage? image = null)
    {
        if ((image.OrNull() ?? NetBackground.OrNull()) is not { } control)
            return;
        var name = string.IsNullOrEmpty(backgroundName) ? DefaultBackground : backgroundName;
        control.URL = string.Format(PRE_PATH, name.Contains('.') ? name : name + ".jpg");
    }

    /// <summary>Adds the tabs that the configuration lists for a panel.</summary>
    public List<Content> InitTabItems(int id)
    {
        if (ConfigGongNengTab.Instance.GetGongNengTabVODataById(id) is not { } rows)
        {
            OBDebug.LogError($"Panel {id} has no tabs in the table GongNengTab");
            return items;
        }
        foreach (var row in rows)
        {
            // The configuration comes from the server, so only accept names of panel classes.
            if (ComponentTypes.Find(row.typeclass) is not { } type || !typeof(BasePanel).IsAssignableFrom(type))
            {
                OBDebug.LogError($"Tab {row.tabid} of panel {id}: {row.typeclass} is not a panel class");
                continue;
            }
            var tips = row.g_tiptypes;
            if (tips is [-1])
                tips = [NoTipType];
            if (tips.Length > 0)
                items.Add(new Content(row.tabid, row.name, tips, row.gongnengids, type, row.path));
        }
        return items;
    }
}
