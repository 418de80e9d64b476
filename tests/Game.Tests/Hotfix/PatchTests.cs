using Dawnmere.Engine;
using IL;
using XHotFix;
using XIL;
using Xunit;
using Replacement = XIL.Hotfix;

namespace Dawnmere.Game.Tests.Hotfix;

/// <summary>Patches that replace methods of the program, and stored fields of script objects.</summary>
public sealed class PatchTests : IDisposable
{
    private readonly List<string> _log = [];

    public PatchTests()
    {
        EngineLog.Written += OnLog;
        XHotFixManager.Instance.Initialize();
        XHotFixManager.Instance.mApp!.InitApp(typeof(PatchTests).Assembly);
        hotMgr.Init();
    }

    public void Dispose()
    {
        hotMgr.ReleaseAll();
        XHotFixManager.Clear();
        World.Clear(survivorsToo: true);
        EngineLog.Written -= OnLog;
    }

    [Fact]
    public void Patches_replace_marked_methods_until_they_are_released()
    {
        Assert.Equal(("patched 7", "patched second 1 2", "own x"), (new Shop().Price(7), Shop.Pay(1, 2), Shop.Elsewhere("x")));
        Assert.Equal("own 7", ShopPatch.__Hotfix_Price.Invoke(new Shop(), 7));
        Assert.Equal("patched 7", new Shop().Price(7));
        Assert.Contains("hotType:ShopPatch method:Forgotten not find srcType:Shop.__Hotfix_Forgotten hot field!", _log);
        Assert.Contains("type:ShopPatch method:OfAnObject is not static fun!", _log);
        Assert.Contains(_log, static line => line.EndsWith("type:ShopPatch.Elsewhere not hotfix!"));

        ShopPatch.__Hotfix_Price.Release();
        Assert.Equal(("own 7", "patched second 1 2"), (new Shop().Price(7), Shop.Pay(1, 2)));
        ShopPatch.__Hotfix_Price.Run(static () => { });
        hotMgr.ReleaseAll();
        Assert.Equal(("own 7", "own second 1 2"), (new Shop().Price(7), Shop.Pay(1, 2)));
    }

    [Fact]
    public void Patch_is_notified_when_it_is_applied_and_removed()
    {
        Assert.Equal("began", Opening.Heard);
        hotMgr.ReleaseAll();
        Assert.Equal("ended", Opening.Heard);
    }

    [Fact]
    public void Stored_fields_have_a_fixed_binary_format()
    {
        var bytes = FieldSerializer.WriteTo(new ScriptRecord { Count = 300, Word = "abc", IsOpen = true }).Stream.GetBytes();
        Assert.Equal("05436F756E74042C01000004576F7264040361626306" + "49734F70656E00", Convert.ToHexString(bytes));
        Assert.Equal("05436F756E74040000000006" + "49734F70656E00",
            Convert.ToHexString(FieldSerializer.WriteTo(new ScriptRecord()).Stream.GetBytes()));
    }

    [Fact]
    public void Script_object_has_the_same_fields_after_loading()
    {
        var lamp = new SceneObject("lamp");
        var mill = new SceneObject("mill");
        var stream = FieldSerializer.WriteTo(new ScriptObject(null)
        {
            Far = long.MinValue,
            Half = 0.5,
            Words = ["", "湖", "end"],
            Steps = [1, -1],
            Things = [lamp, null, mill, lamp],
            Lamp = lamp,
            Records = [new ScriptRecord { Count = 3 }, null!, new ScriptRecord { Word = "x" }],
            Hidden = 5,
        });
        var host = new SceneObject("sign");
        host.SetActive(false);
        var data = host.AddComponent<ScriptHostComponent>().data;
        (data.typeName, data.bytes, data.objs) = (typeof(ScriptObject).FullName!, stream.Stream.GetBytes(), stream.objs);
        host.SetActive(true);
        var sign = (ScriptObject)data.refType_!.Instance;

        Assert.Equal((long.MinValue, 0.5, lamp, 0, "made by sign, awake"), (sign.Far, sign.Half, sign.Lamp, sign.Hidden, sign.Heard));
        Assert.Equal(["", "湖", "end"], sign.Words);
        Assert.Equal([1, -1], sign.Steps);
        Assert.Equal([lamp, null, mill, lamp], sign.Things);
        Assert.Equal([3, null, 0], sign.Records.Select(static small => small?.Count));
        Assert.Equal("x", sign.Records[2].Word);
        Assert.DoesNotContain(_log, static line => line.Contains("Exception"));
    }

    [Theory]
    [InlineData("", 1, "was")]
    [InlineData("0447 6F6E6502FFFF 05436F756E740402000000", 2, "was")]
    [InlineData("05436F756E740402000000 04576F7264", 2, "was", "negative size")]
    [InlineData("05436F756E740402000000 80", 2, "was", "negative size")]
    [InlineData("04576F7264020578 05436F756E740402000000", 2, "was", "negative size")]
    [InlineData("FFFFFFFFFFFFFFFFFFFF", 1, "was", "MalformedVarint")]
    public void Unknown_and_invalid_fields_do_not_affect_the_others(string bytes, int count, string word, string? said = null)
    {
        var small = new ScriptRecord { Count = 1, Word = "was" };
        FieldSerializer.MergeFrom(small, Convert.FromHexString(bytes.Replace(" ", "")), []);
        Assert.Equal((count, word), (small.Count, small.Word));
        Assert.Equal(said != null, said != null && _log.Exists(line => line.Contains(said)));
    }

    [Fact]
    public void Object_of_a_wrong_type_does_not_affect_other_fields()
    {
        var lamp = new SceneObject("lamp");
        var bytes = FieldSerializer.WriteTo(new Hook { Thing = lamp, After = 5 }).Stream.GetBytes();
        var hook = new Hook();
        FieldSerializer.MergeFrom(hook, bytes, [lamp.AddComponent<Light>()]);
        Assert.Equal((null, 5), (hook.Thing, hook.After));
    }

    private void OnLog(string message, string stack, LogLevel level) => _log.Add(message);
}

/// <summary>A class of the program with methods that can be replaced.</summary>
public sealed class Shop
{
    private static DelegateBridge? __Hotfix_Price, __Hotfix_Pay_1, __Hotfix_Elsewhere;

    public string Price(int goods) => __Hotfix_Price != null ? (string)__Hotfix_Price.Call(this, goods)! : $"own {goods}";

    public static string Pay(int coins) => $"own first {coins}";

    public static string Pay(int coins, int gems) =>
        __Hotfix_Pay_1 != null ? (string)__Hotfix_Pay_1.Call(coins, gems)! : $"own second {coins} {gems}";

    public static string Elsewhere(string text) => __Hotfix_Elsewhere != null ? "patched" : $"own {text}";
}

[ReplaceType(typeof(Shop))]
public sealed class ShopPatch
{
    public static Replacement __Hotfix_Price = null!;

    [ReplaceFunction]
    public static string Price(Shop shop, int goods) => $"patched {goods}";

    [ReplaceFunction("__Hotfix_Pay_1")]
    public static string PaySecond(int coins, int gems) => $"patched second {coins} {gems}";

    [ReplaceFunction, Platform(PlatformID.Xbox)]
    public static string Elsewhere(string text) => "patched";

    [ReplaceFunction]
    public static void Forgotten()
    {
    }

    [ReplaceFunction]
    public void OfAnObject()
    {
    }
}

[AutoInitAndRelease]
public static class Opening
{
    public static string Heard { get; private set; } = "";

    // Must not be called, because it has a parameter.
    public static void Init(int times) => Heard = $"{times} times";

    public static void Init() => Heard = "began";

    public static void Release() => Heard = "ended";
}

public sealed class Hook
{
    public SceneObject? Thing;
    public int After;
}

[Serializable]
public sealed class ScriptRecord
{
    public int Count;
    public string? Word;
    public bool IsOpen;
}

public sealed class ScriptObject(ScriptHostComponent? host)
{
    public long Far;
    public double Half;
    public string[] Words = [];
    public List<int> Steps = [];
    public EngineObject?[] Things = [];
    public SceneObject? Lamp;
    public List<ScriptRecord> Records = [];
    internal int Hidden;

    public string Heard { get; private set; } = host == null ? "" : $"made by {host.Host.Name}";

    // Must not be called, because it has a parameter.
    private void Awake(int times) => Heard += $", awake {times} times";

    private void Awake() => Heard += ", awake";
}
