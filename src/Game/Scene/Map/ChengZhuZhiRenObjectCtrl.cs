using System.Collections;
using System.Numerics;

namespace Dawnmere.Game;

/// <summary>Over the fountain of the town: shows the light of the evening, asleep or awake, and how it rises and falls.</summary>
public sealed class ChengZhuZhiRenObjectCtrl : Behaviour
{
    private const int EveningLight = 2913;
    private const string Anchor = "scene/chengzhujian_01", Folder = "OtherModel";
    private const string Asleep = "ChengZhuZhiRen_Stay", Awake = "ChengZhuZhiRen_Doing", Rising = "ChengZhuZhiRen_Rising", Falling = "ChengZhuZhiRen_Fall",
        RisingFlash = "ChengZhuZhiJian_Star", FallingFlash = "ChengZhuZhiJian_End";

    /// <summary>Seconds that the light needs.</summary>
    private const float RisingTime = 1.8f, FallingTime = 1;

    private static readonly WaitForSeconds Second = new(1, realTime: true);

    [NotSerialized] public DateTime BeginTime = Global.GetCorrectDateTime(), EndTime = Global.GetCorrectDateTime();
    private SceneObject? _anchor, _shown;
    private FrameCoroutine? _watch;
    private bool _burns;

    /// <summary>Each day has its own hours.</summary>
    private bool Burns
    {
        get
        {
            var now = Global.GetCorrectDateTime();
            if (now.Date != BeginTime.Date) ReadHour();
            return now >= BeginTime && now < EndTime && GongnengYugaoMgr.IsGongNengOpened(EveningLight);
        }
    }

    protected override void OnEnabled()
    {
        ReadHour();
        _shown = null;
        _anchor = World.Find(Anchor);
        EngineUtils.DestoryAllChild(_anchor);
        _burns = Burns;
        Show(_burns ? Awake : Asleep, null);
        _watch?.Stop();
        _watch = StartTask(Watch());
    }

    /// <summary>A second that a busy machine misses is made up for.</summary>
    private IEnumerator Watch()
    {
        while (true)
        {
            yield return Second;
            if (Burns == _burns)
                continue;
            _burns = !_burns;
            if (_burns) Begin();
            else End();
            // Whoever stands by it hears of it, too.
            if (Global.Data.GameScene?.Leader is { } leader) MoBaiKaoHuoLogic.Instance.RefreshMobaiKaoHuo(leader.cx, leader.cy);
        }
    }

    private void Begin()
    {
        OBDebug.Log("活动开始， 播放开始的动画特效");
        Load(RisingFlash, null);
        Show(Rising, () => StartTask(Later(RisingTime, () => Show(Awake, null))));
    }

    private void End()
    {
        OBDebug.Log("活动结束， 播放结束的动画特效");
        Show(Falling, () => StartTask(Later(FallingTime, () =>
        {
            EngineUtils.DestoryAllChild(_anchor);
            Load(FallingFlash, null);
            Show(Asleep, null);
        })));
    }

    private static IEnumerator Later(float seconds, Action then)
    {
        yield return new WaitForSeconds(seconds);
        then();
    }

    /// <summary>Puts a model in place of the one that is shown.</summary>
    private void Show(string model, Action? shown) => Load(model, thing =>
    {
        _shown.OrNull()?.SetActive(false);
        _shown = thing;
        shown?.Invoke();
    });

    private void Load(string model, Action<SceneObject>? loaded) => QdResourceManager.Instance.GameObjectInstantiate(QdResourceManager.GetBundleID(Folder, model), (_, thing) =>
    {
        if (!thing.Exists())
            OBDebug.LogError("name is Null   " + model);
        else if (!_anchor.Exists())
            ManagedObject.RemoveObject(thing);
        else
        {
            EngineUtils.ReplaceLayerInChildren(thing, _anchor.Layer);
            thing.Transform.SetParent(_anchor.Transform, keepWorld: false);
            thing.Transform.SetLocal(Vector3.Zero, Quaternion.Identity, Vector3.One);
            loaded?.Invoke(thing);
        }
    });

    /// <summary>Today's hour: "20:00-20:30". What cannot be read stays as it was.</summary>
    private void ReadHour()
    {
        if (XmlManager.GetGameResXml("Config/KaoHuo.xml")?.ElementsList("KaoHuo").FirstOrDefault()?.GetAttributeStr("EventTime").Split('-') is not [var from, var to])
            return;
        (BeginTime, EndTime) = (CellParser.Today(from, "KaoHuo") ?? BeginTime, CellParser.Today(to, "KaoHuo") ?? EndTime);
    }
}
