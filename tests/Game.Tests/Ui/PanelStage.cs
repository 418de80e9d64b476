using System.Text;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>An interface with a package of its own: the game's window template and whatever panels a test writes.</summary>
public abstract class PanelStage : UITestBase
{
    protected const UIDefine First = UIDefine.eBackPack, Second = UIDefine.eVipPart, Third = UIDefine.eFriendsPart;

    /// <summary>The signs over heads, packed once for all tests.</summary>
    private static readonly Lazy<(string, byte[])[]> Signs = new(static () =>
    {
        var packed = AtlasPacker.Pack(SourceOf("pictures/heads"))!;
        return [("CanvasAtlas/SpriteHeadAtlas.png", packed.ToPng()), ("CanvasAtlas/SpriteHeadAtlas.atlas", packed.ToText())];
    });

    private readonly string _folder = Directory.CreateTempSubdirectory("dawnmere").FullName;
    private readonly string _before = Device.DataPath;
    private readonly string _saved = Device.PersistentDataPath;

    protected PanelStage()
    {
        Device.DataPath = _folder;
        Device.PersistentDataPath = _folder + "/saved";
        Pack("Resources.awb", Content("resources")
            .Select(static file => (file.Path, Encoding.UTF8.GetBytes(file.Text))).Concat(Signs.Value));
        Pack("UI/uiresources/prefabs/ui/test.awb",
            [Template("TestPanel"), Template("OtherPanel"), ("Assets/UIResources/Prefabs/UI/Test/Empty.prefab", "<Object name='Empty'/>")]);
        GameHost.Start("");
        Root = UIRoot.list[0];
        Global.MainCamera = new SceneObject("eye") { Tag = "MainCamera" }.AddComponent<Camera>();
        UIAssetManifest.LocalInstance = new();
        UIAssetManifest.RemoteInstance = new();
        TestPanel.Said.Clear();
        Step();
    }

    protected UIRoot Root { get; }

    protected static UIManager Manager => UIManager.Instance;

    /// <summary>The open test panels, the oldest first: "BackPack VipPart(hidden)".</summary>
    protected static string Open => string.Join(' ', Manager.AllPanels.Select(static panel =>
        panel.GetPanelId().ToString()[1..] + (panel.GetObj().ActiveInHierarchy ? "" : "(hidden)")));

    public override void Dispose()
    {
        Manager.DestroyAll();
        Assert.Equal(0, GameLoader.Instance.LoadedCount);
        GameHost.End();
        base.Dispose();
        Device.DataPath = _before;
        Device.PersistentDataPath = _saved;
        OBDebug.IsOpenDebug = true;
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>Registers a test panel of this kind.</summary>
    protected static UIData Add(UIDefine id, int mask = 0, string template = "TestPanel")
    {
        var data = new UIData("Test", template, mask);
        Manager.Setting.Add((int)id, data);
        return data;
    }

    protected static void Click(Component control)
    {
        var at = Global.UICamera!.WorldToScreen(control.Transform.Position);
        Click(at.X - 640, at.Y - 360);
    }

    protected void Pack(string bundle, IEnumerable<(string Path, string Text)> files) =>
        Pack(bundle, files.Select(static file => (file.Path, Encoding.UTF8.GetBytes(file.Text))));

    private void Pack(string bundle, IEnumerable<(string Path, byte[] Bytes)> files)
    {
        var target = $"{_folder}/StreamingAssets/{bundle}";
        Directory.CreateDirectory(Path.GetDirectoryName(target)!);
        File.WriteAllBytes(target, BundleWriter.Write(files));
    }

    protected static byte[] Zip(IEnumerable<(string Path, string Text)> files) =>
        BundleWriter.Write(files.Select(static file => (file.Path, Encoding.UTF8.GetBytes(file.Text))));

    /// <summary>A folder of the game's own sources.</summary>
    protected static IEnumerable<(string Path, string Text)> Content(string folder)
    {
        var root = SourceOf(folder);
        return Directory.GetFiles(root, "*.prefab", SearchOption.AllDirectories)
            .Select(file => (Path.GetRelativePath(root, file).Replace('\\', '/'), File.ReadAllText(file)));
    }

    private static string SourceOf(string folder)
    {
        var at = new DirectoryInfo(AppContext.BaseDirectory);
        while (!Directory.Exists(Path.Combine(at.FullName, "content", folder)))
            at = at.Parent!;
        return Path.Combine(at.FullName, "content", folder);
    }

    protected static (string, string) Template(string name) =>
        ($"Assets/UIResources/Prefabs/UI/Test/{name}.prefab",
            $"<Object name='{name}' layers='OBUI'><UIPanel/><BoxCollider Size='200,100,0'/><{name}/></Object>");
}

/// <summary>A panel that writes down what happens to it.</summary>
public class TestPanel : DefaultPanel
{
    public static readonly List<string> Said = [];

    public override void OnEnter(object?[] args)
    {
        Said.Add("enter " + string.Join(',', args));
        RegisterObserver(7, _ => Said.Add("command"));
        RegisterUIEvent(EventType.GoodsHint, _ => Said.Add("event"));
        if (args is ["close"])
            Close();
        if (args is ["parts"])
        {
            AddChild(Transform, "UIResources/Prefabs/UI/Test/OtherPanel.prefab");
            Load<OtherPanel>("Test");
            LoadSceneObject("Prefabs/UI/Test/Empty");
        }
    }

    public override void OnExit() => Said.Add("exit");
}

public class OtherPanel : TestPanel;
