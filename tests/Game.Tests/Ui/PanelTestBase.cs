using System.Text;
using Xunit;

namespace Dawnmere.Game.Tests;

/// <summary>Base of panel tests: an interface with its own package, which contains the window template of the game and the panels of the
/// test.</summary>
public abstract class PanelTestBase : UITestBase
{
    protected const UIDefine First = UIDefine.eBackPack, Second = UIDefine.eVipPart, Third = UIDefine.eFriendsPart;

    /// <summary>The icons of nameplates, packed once for all tests.</summary>
    private static readonly Lazy<(string, byte[])[]> NameplateIcons = new(static () =>
    {
        var packed = AtlasPacker.Pack(FindContentFolder("pictures/heads"))!;
        return [("CanvasAtlas/SpriteHeadAtlas.png", packed.ToPng()), ("CanvasAtlas/SpriteHeadAtlas.atlas", packed.ToText())];
    });

    private readonly string _folder = Directory.CreateTempSubdirectory("dawnmere").FullName;
    private readonly string _previousDataPath = Device.DataPath;
    private readonly string _previousPersistentDataPath = Device.PersistentDataPath;

    protected PanelTestBase()
    {
        Device.DataPath = _folder;
        Device.PersistentDataPath = _folder + "/saved";
        Pack("Resources.awb", Content("resources")
            .Select(static file => (file.Path, Encoding.UTF8.GetBytes(file.Text))).Concat(NameplateIcons.Value));
        Pack("UI/uiresources/prefabs/ui/test.awb",
            [Template("TestPanel"), Template("OtherPanel"), ("Assets/UIResources/Prefabs/UI/Test/Empty.prefab", "<Object name='Empty'/>")]);
        GameHost.Start("");
        Root = UIRoot.list[0];
        Global.MainCamera = new SceneObject("camera") { Tag = "MainCamera" }.AddComponent<Camera>();
        UIAssetManifest.LocalInstance = new();
        UIAssetManifest.RemoteInstance = new();
        TestPanel.Calls.Clear();
        Step();
    }

    protected UIRoot Root { get; }

    protected static UIManager Manager => UIManager.Instance;

    /// <summary>The open panels in the order of their opening, for example "BackPack VipPart(hidden)".</summary>
    protected static string OpenPanels => string.Join(' ', Manager.AllPanels.Select(static panel =>
        panel.GetPanelId().ToString()[1..] + (panel.GetObj().ActiveInHierarchy ? "" : "(hidden)")));

    public override void Dispose()
    {
        Manager.DestroyAll();
        Assert.Equal(0, GameLoader.Instance.LoadedCount);
        GameHost.End();
        base.Dispose();
        Device.DataPath = _previousDataPath;
        Device.PersistentDataPath = _previousPersistentDataPath;
        OBDebug.IsOpenDebug = true;
        Directory.Delete(_folder, recursive: true);
    }

    /// <summary>Registers a test panel.</summary>
    protected static UIData Register(UIDefine id, int mask = 0, string template = "TestPanel")
    {
        var data = new UIData("Test", template, mask);
        Manager.Setting.Add((int)id, data);
        return data;
    }

    protected static void Click(Component control)
    {
        var pixel = Global.UICamera!.WorldToScreen(control.Transform.Position);
        Click(pixel.X - 640, pixel.Y - 360);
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

    /// <summary>The templates in a folder of content/, with their relative paths.</summary>
    protected static IEnumerable<(string Path, string Text)> Content(string folder)
    {
        var root = FindContentFolder(folder);
        return Directory.GetFiles(root, "*.prefab", SearchOption.AllDirectories)
            .Select(file => (Path.GetRelativePath(root, file).Replace('\\', '/'), File.ReadAllText(file)));
    }

    private static string FindContentFolder(string folder)
    {
        var directory = new DirectoryInfo(AppContext.BaseDirectory);
        while (!Directory.Exists(Path.Combine(directory.FullName, "content", folder)))
            directory = directory.Parent!;
        return Path.Combine(directory.FullName, "content", folder);
    }

    protected static (string, string) Template(string name) =>
        ($"Assets/UIResources/Prefabs/UI/Test/{name}.prefab",
            $"<Object name='{name}' layers='OBUI'><UIPanel/><BoxCollider Size='200,100,0'/><{name}/></Object>");
}

/// <summary>A panel that records its calls.</summary>
public class TestPanel : DefaultPanel
{
    public static readonly List<string> Calls = [];

    public override void OnEnter(object?[] args)
    {
        Calls.Add("enter " + string.Join(',', args));
        RegisterObserver(7, _ => Calls.Add("command"));
        RegisterUIEvent(EventType.GoodsHint, _ => Calls.Add("event"));
        if (args is ["close"])
            Close();
        if (args is ["parts"])
        {
            AddChild(Transform, "UIResources/Prefabs/UI/Test/OtherPanel.prefab");
            Load<OtherPanel>("Test");
            LoadSceneObject("Prefabs/UI/Test/Empty");
        }
    }

    public override void OnExit() => Calls.Add("exit");
}

public class OtherPanel : TestPanel;
