namespace Dawnmere.Play.Gallery;

/// <summary>One thing to look at by itself: it builds what it shows and may move it.</summary>
public abstract class GalleryScene
{
    public abstract string Name { get; }

    /// <summary>What stood behind the name on the command line.</summary>
    public string[] Words { get; set; } = [];

    /// <summary>False while it still loads; the clock of a picture stands until then.</summary>
    public virtual bool IsReady => true;

    public abstract void Build();

    /// <summary>Once a frame.</summary>
    public virtual void Step()
    {
    }

    /// <summary>What its test does with it after a while: clicks, and looks at what came of it.</summary>
    public virtual void Try()
    {
    }

    /// <summary>Plays the server: the command takes the same road as one from the wire.</summary>
    protected static void Answer<T>(TCPGameServerCmds command, T record) =>
        NotificationCenter.Instance.Post(TCPCmdHandler.ProcessServerCmd((int)command, DataHelper.ObjectToBytes(record)));

    /// <summary>Reads what the game reads on its way into the world.</summary>
    protected static void LoadRecords()
    {
        if (AssetBundleManager.GetAssetBundle(Consts.GAME_RES_NAME_VO)?.Load<TextAsset>("config") is { } monsters) ConfigMonsters.LoadRecords(monsters.Bytes);
        if (AssetBundleManager.GetAssetBundle(Consts.ISOLATE_RES_NAME_VO)?.Load<TextAsset>("config") is { } quests && ConfigTasks.TaskXmlNodeDict.Count == 0) ConfigTasks.LoadRecords(quests.Bytes);
    }

    /// <summary>A file or folder of the game's own content.</summary>
    protected static string Source(params ReadOnlySpan<string> path) => Path.Combine([Package.Sources, .. path]);
}
