namespace UI;

/// <summary>What most panels derive from: it sounds when it opens, and can show a picture from the server and tabs.</summary>
public class DefaultPanel : Panel
{
    public const string PRE_PATH = "NetImages/GameRes/Images/NetImgBackground/{0}";

    private const string DefaultBackground = "InterfaceBoard_A";
    private const int NoTipType = 22000001;

    public ShowNetImage? NetBackground;
    public OpenSoundType m_OpenSound = OpenSoundType.UI_Open;

    /// <summary>The tabs that <see cref="InitTabItems"/> found.</summary>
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

    /// <summary>The hero may go elsewhere while the player reads. The picture behind the panel shows where he was: it opens anew before one of where he is.</summary>
    /// <param name="args">What it begins with there.</param>
    protected void ReopenAfterMapChange(Func<object?[]> args) => RegisterUIEvent(EventType.MapChangedSucceed, _ =>
    {
        var id = GetPanelId();
        var next = args();
        // What is asked before it would lie behind it, and come up again when it closes.
        UIManager.Close(UIDefine.eMessageBox);
        UIManager.Close(id);
        UIManager.Instance.OpenAfterMapChange(id, next);
    });

    /// <summary>Shows a background picture by its name, in the given control or in the panel's own.</summary>
    public void SetBackground(string? backgroundName = null, ShowNetImage? image = null)
    {
        if ((image.OrNull() ?? NetBackground.OrNull()) is not { } control)
            return;
        var name = string.IsNullOrEmpty(backgroundName) ? DefaultBackground : backgroundName;
        control.URL = string.Format(PRE_PATH, name.Contains('.') ? name : name + ".jpg");
    }

    /// <summary>Adds the tabs that the tables list for a panel.</summary>
    public List<Content> InitTabItems(int id)
    {
        if (ConfigGongNengTab.Instance.GetGongNengTabVODataById(id) is not { } rows)
        {
            OBDebug.LogError($"ID | {id} | 查看配置表GongNengTab");
            return items;
        }
        foreach (var row in rows)
        {
            // Tables come from the server: a name of anything but a panel opens nothing.
            if (ComponentTypes.Find(row.typeclass) is not { } type || !typeof(BasePanel).IsAssignableFrom(type))
            {
                OBDebug.LogError($"tab {row.tabid} of panel {id} names no panel: {row.typeclass}");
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
