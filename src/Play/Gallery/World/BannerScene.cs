/*
 * Shows one event banner after another over a meadow, along with a scrolling notice, a speech
 * bubble and a skill hint. BuildContent sets up the last three once. Update watches
 * BattleBroadCast.instance and, when it is null, loads the prefab, makes its component the
 * instance and shows an entry of Events with it.
 */
namespace Dawnmere.Play.Gallery;

/// <summary>Banners for battle events, a scrolling system notice, and a speech bubble. "banners 2" shows only the third event.</summary>
public sealed class BannerScene : TerrainScene
{
    private static readonly (MsgWithGoodsType Kind, string Text)[] Events =
    [
        (MsgWithGoodsType.BattleKilling, "Mira:12:0:1"), (MsgWithGoodsType.OverBattleKilling, "Tobin:1:0:Mira:0:1"),
        (MsgWithGoodsType.LingDi, "1:2"), (MsgWithGoodsType.WaDaoBaoXiang, ""), (MsgWithGoodsType.EMoLingZhuBroadcast, "1:Mira:1:0"),
        (MsgWithGoodsType.KillKuaFuBoss, "Mira:0:1:120"), (MsgWithGoodsType.KillKuaFuBoss, "Mira:0:1:120:Tobin"),
        (MsgWithGoodsType.KillKuaFuBoss, "Mira:0:1:120:Tobin:Wren"),
    ];

    private int _count;

    public override string Name => "banners";

    protected override string Terrain => "meadow";

    public override void Update()
    {
        // The shared instance is the only pacing: while one is set, no new banner is loaded, and
        // the next follows once it is null.
        if (BattleBroadCast.instance != null)
            return;
        var template = GameLoader.Instance.LoadAssetSync("UIResources/Prefabs/UI/BattleBroadCast/BattleBroadCast.prefab") as SceneObject;
        BattleBroadCast.instance = template?.GetComponent<BattleBroadCast>();
        // A number as first argument is a zero-based index and repeats the same event. Without
        // one, _count walks through the eight entries and wraps, so the ninth banner shows entry 0
        // again.
        var (kind, text) = Events[int.TryParse(Arguments.FirstOrDefault(), out var chosen) ? chosen : _count++ % Events.Length];
        BattleBroadCast.ShowBattleBroadCast(UIRoot.list[0], kind, text);
    }

    protected override void BuildContent()
    {
        base.BuildContent();
        var speaker = new GSprite();
        // The bubble's data takes a GSprite, so the placed model is wrapped in one that is not
        // started.
        speaker.SetThe3DGameObjectValue(PlaceModel("characters/woman", "W_T_Relax", -1, -1, 180));
        UIEventCenter.Instance.Execute(EventType.ShowUIPopView,
            new UIPopViewData { Sprite = speaker, PopText = Global.GetLang("欢迎来到晨曦镇！"), Times = 60 });
        SystemBroadCast.ShowBroadCast(UIRoot.list[0], Global.GetLang("欢迎来到晨曦镇！"));
        SystemBroadCast.instance!.Transform.LocalPosition = new(0, 320, 0);
        var skillHint = (SceneObject)GameLoader.Instance.LoadAssetSync("UIResources/Prefabs/UI/Common/SkillUpHint.prefab")!;
        var skill = skillHint.GetComponent<SkillUpHintIcon>()!;
        EngineUtils.AddChild(UIRoot.list[0].Host, skill.Host, takeOldTransform: false);
        skill.Transform.LocalPosition = new(0, 110, 0);
        skill.InitInfo(ConfigMagicInfos.GetMaigcInfoVOByCode(102), 3, 0.5f, 60);
    }
}
