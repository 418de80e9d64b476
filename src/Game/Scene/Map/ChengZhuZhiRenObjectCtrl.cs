using System.Collections;
using System.Numerics;

namespace Dawnmere.Game;

/// <summary>The light above the fountain in the town. It burns during the daily event, and has animations for the beginning and the
/// end.</summary>
public sealed class ChengZhuZhiRenObjectCtrl : Behaviour
{
    private const int EveningLightFunction = 2913;
    private const string Anchor = "scene/chengzhujian_01", Folder = "OtherModel";
    private const string Asleep = "ChengZhuZhiRen_Stay", Awake = "ChengZhuZhiRen_Doing", Rising = "ChengZhuZhiRen_Rising",
        Falling = "ChengZhuZhiRen_Fall",
        RisingFlash = "ChengZhuZhiJian_Star", FallingFlash = "ChengZhuZhiJian_End";

    /// <summary>In seconds: duration of the animations for the beginning and the end.</summary>
    private const float RisingTime = 1.8f, FallingTime = 1;

    private static readonly WaitForSeconds OneSecond = new(1, realTime: true);

    [NotSerialized] public DateTime BeginTime = Global.GetCorrectDateTime(), EndTime = Global.GetCorrectDateTime();
    private SceneObject? _anchor, _shownModel;
    private FrameCoroutine? _scheduleTask;
    private bool _isBurning;

    /// <summary>Whether the event is running now. Reads the schedule again on a new day.</summary>
    private bool IsEventTime
    {
        get
        {
            var now = Global.GetCorrectDateTime();
            if (now.Date != BeginTime.Date) ReadSchedule();
            return now >= BeginTime && now < EndTime && GongnengYugaoMgr.IsGongNengOpened(EveningLightFunction);
        }
    }

    protected override void OnEnabled()
    {
        ReadSchedule();
        _shownModel = null;
        _anchor = World.Find(Anchor);
        EngineUtils.DestoryAllChild(_anchor);
        _isBurning = IsEventTime;
        Show(_isBurning ? Awake : Asleep, null);
        _scheduleTask?.Stop();
        _scheduleTask = StartTask(FollowSchedule());
    }

    /// <summary>Checks the schedule every second.</summary>
    private IEnumerator FollowSchedule()
    {
        while (true)
        {
            yield return OneSecond;
            if (IsEventTime == _isBurning)
                continue;
            _isBurning = !_isBurning;
            if (_isBurning) Begin();
            else End();
            // Opens or closes the event's panel if the leader already stands next to the fountain.
            if (Global.Data.GameScene?.Leader is { } leader) MoBaiKaoHuoLogic.Instance.RefreshMobaiKaoHuo(leader.cx, leader.cy);
        }
    }

    private void Begin()
    {
        OBDebug.Log("活动开始， 播放开始的动画特效");
        Load(RisingFlash, null);
        Show(Rising, () => StartTask(RunAfter(RisingTime, () => Show(Awake, null))));
    }

    private void End()
    {
        OBDebug.Log("活动结束， 播放结束的动画特效");
        Show(Falling, () => StartTask(RunAfter(FallingTime, () =>
        {
            EngineUtils.DestoryAllChild(_anchor);
            Load(FallingFlash, null);
            Show(Asleep, null);
        })));
    }

    private static IEnumerator RunAfter(float seconds, Action then)
    {
        yield return new WaitForSeconds(seconds);
        then();
    }

    /// <summary>Shows a model in place of the current one.</summary>
    private void Show(string model, Action? shown) => Load(model, instance =>
    {
        _shownModel.OrNull()?.SetActive(false);
        _shownModel = instance;
        shown?.Invoke();
    });

    private void Load(string model, Action<SceneObject>? loaded) =>
        QdResourceManager.Instance.GameObjectInstantiate(QdResourceManager.GetBundleID(Folder, model), (_, instance) =>
    {
        if (!instance.Exists())
            OBDebug.LogError("name is Null   " + model);
        else if (!_anchor.Exists())
            ManagedObject.RemoveObject(instance);
        else
        {
            EngineUtils.ReplaceLayerInChildren(instance, _anchor.Layer);
            instance.Transform.SetParent(_anchor.Transform, keepWorld: false);
            instance.Transform.SetLocal(Vector3.Zero, Quaternion.Identity, Vector3.One);
            loaded?.Invoke(instance);
        }
    });

    /// <summary>Reads today's time of the event, such as "20:00-20:30". An invalid time changes nothing.</summary>
    private void ReadSchedule()
    {
        if (XmlManager.GetGameResXml("Config/KaoHuo.xml")?.ElementsList("KaoHuo")
            .FirstOrDefault()?.GetAttributeStr("EventTime").Split('-') is not [var from, var to])
            return;
        BeginTime = CellParser.TimeToday(from, "KaoHuo") ?? BeginTime;
        EndTime = CellParser.TimeToday(to, "KaoHuo") ?? EndTime;
    }
}
