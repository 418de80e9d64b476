using System.Globalization;

namespace Dawnmere.Game;

/// <summary>Banner that shows a battle event for four seconds. Callers load the panel, store it in <see cref="instance"/> and show it. Each
/// event needs a new panel.</summary>
public sealed partial class BattleBroadCast : DefaultPanel
{
    private const float DisplayTime = 4;
    private const string BattleEffectFolder = "UITeXiao/Prefabs/kuafufuben/";
    private const string TreasureEffectFolder = "UITeXiao/Prefabs/cangbaotu/";

    // Indexes of the banner's groups in tipObj.
    private const int KillStreakGroup = 0;
    private const int FirstPlayerGroup = 1;
    private const int SecondPlayerGroup = 2;
    private const int EventGroup = 3;
    private const int TreasureGroup = 4;
    private const int TerritoryAttackGroup = 5;
    private const int TerritoryDefenceGroup = 6;
    private const int TerritoryResultGroup = 7;

    public List<SceneObject> tipObj = [];
    public ShowNetImage? OtherStateIcon, OverKillFirstIcon, OverKillSceIcon, NewPlayerPhoto, LingDiAttack, LingDiDeffense;
    public UILabel? OtherStateName, OverKillFirstName, OverKillSceName, KillInfoTxt, NewPlayerName, LingDiSuccess;
    public SceneObject? OtherStateEffectObj, NewTeXiaoObj;
    public Transform? TexiaoParentTrans;

    public static BattleBroadCast? instance { get => field.OrNull(); set; }

    public static void ShowBattleBroadCast(Component parent, MsgWithGoodsType type, string text)
    {
        EngineUtils.AddChild(parent.Host, instance?.Host, takeOldTransform: false);
        instance?.InitData(type, text);
    }

    public static new void Close() => instance?.WaitForDestory();

    public void InitData(MsgWithGoodsType type, string text)
    {
        KillInfoTxt?.Host.SetActive(false);
        foreach (var group in tipObj) group.SetActive(false);
        text = TextSanitizer.ForLabel(text);
        if (!Fill(type, text, [.. text.Split(':'), "", "", "", "", "", ""]))
        {
            WaitForDestory();
            return;
        }
        Host.SetActive(true);
        CallLater(WaitForDestory, DisplayTime);
    }

    public void WaitForDestory()
    {
        GameLoader.Instance.UnLoad(Host);
        Destroy(Host);
    }

    public override void OnComponentExit()
    {
        base.OnComponentExit();
        CancelCall(WaitForDestory);
    }

    /// <summary>Replaces the effect below an object.</summary>
    public static void LoadTeXiao(SceneObject? parent, string path)
    {
        if (path.Length == 0 || !parent.Exists() || Resources.Load<SceneObject>(path) is not { } template)
            return;
        EngineUtils.DestoryAllChild(parent);
        var effect = UITools.AddChild(parent, template);
        effect.SetActive(true);
        TemplateLocalizer.Localize(effect);
        UIHelper.SetRenderQueue(effect, null);
    }

    /// <summary>Returns the effect for a number of kills in a row, with the name of its sound. Both are "" below five kills.</summary>
    public static string GetSprNameByKillCount(int count, out string soundName)
    {
        (var effect, soundName) = count switch
        {
            >= 25 => ("chengbashachang", "Chengbashachang_5"),
            >= 20 => ("jiejinchaoshen", "Jiejinchaoshen_4"),
            >= 15 => ("shibukedang", "Shibukedang_3"),
            >= 10 => ("fengkuangbaozou", "Fengkuangbaozou_2"),
            >= 5 => ("dashatesha", "Dashatesha_1"),
            _ => ("", ""),
        };
        return effect;
    }

    /// <summary>Returns the text of a kill in a 5-versus-5 battle, in the colours of both teams.</summary>
    public static string Get5V5KillerInfo(string text) => text.Split(':') switch
    {
        ["1", var one, var other] => LangVO.GetContent(611147, other, one, SHColor.red, SHColor.I),
        ["2", var one, var other] => LangVO.GetContent(611148, other, one, SHColor.I, SHColor.red),
        ["3", var one, _] => LangVO.GetContent(611146, one, SHColor.red),
        _ => "",
    };

    /// <summary>Returns false if there is nothing to show.</summary>
    private bool Fill(MsgWithGoodsType type, string text, string[] fields)
    {
        switch (type)
        {
            case MsgWithGoodsType.OverBattleKilling or MsgWithGoodsType.OverBHBattleKilling:
                Show(FirstPlayerGroup, OverKillFirstName, fields[0], OverKillFirstIcon, GetPortraitPath(fields[1], fields[2]));
                Show(SecondPlayerGroup, OverKillSceName, fields[3], OverKillSceIcon, GetPortraitPath(fields[4], fields[5]));
                break;
            case MsgWithGoodsType.KillKuaFuBoss or MsgWithGoodsType.RobMapBoss:
                ShowBossKill(type, fields);
                break;
            case MsgWithGoodsType.LinHaiChengZhanChgBody:
                Show(EventGroup, NewPlayerName, fields[0], NewPlayerPhoto, GetPortraitPath(fields[1], fields[2]));
                LoadTeXiao(NewTeXiaoObj, BattleEffectFolder + "bianshentaitanshuijingjuren");
                break;
            case MsgWithGoodsType.LinHaiChengZhanShuiJingBorn:
                Show(EventGroup, NewPlayerName, Global.GetLang(ConfigGoods.GetGoodsXmlNodeByID(1000500)?.Title ?? "大水晶"),
                    NewPlayerPhoto, "NetImages/GameRes/Images/HintIcon/shuijing_icon.png");
                LoadTeXiao(NewTeXiaoObj, BattleEffectFolder + "yizaidituzhongxin");
                break;
            case MsgWithGoodsType.EMoLingZhuBroadcast:
                if (text.Split(':').Length < 4)
                    return false;
                Show(EventGroup, NewPlayerName, fields[1], NewPlayerPhoto, GetPortraitPath(fields[3], fields[2]));
                LoadTeXiao(NewTeXiaoObj, fields[0] switch
                {
                    "1" => BattleEffectFolder + "huode_diyiming",
                    "2" => BattleEffectFolder + "huode_dierming",
                    "3" => BattleEffectFolder + "huodde_disanming",
                    _ => "",
                });
                break;
            case MsgWithGoodsType.WaDaoBaoXiang or MsgWithGoodsType.WaDaoDiJing:
                tipObj[TreasureGroup].SetActive(true);
                LoadTeXiao(TexiaoParentTrans?.Host,
                    TreasureEffectFolder + (type == MsgWithGoodsType.WaDaoBaoXiang ? "cangbaotu_baoxiang" : "cangbaotu_jinglindixue"));
                break;
            case MsgWithGoodsType.LingDi:
                ShowTerritory(fields[0], fields[1]);
                break;
            case MsgWithGoodsType.NotifyKF5V5BattleInfo:
                ShowText(Get5V5KillerInfo(text));
                break;
            default:
                return ShowKillStreak(text, fields);
        }
        return true;
    }

    private void ShowBossKill(MsgWithGoodsType type, string[] fields)
    {
        // The fields after the boss are the names of the players who fought together with the first player.
        string[] friends = [.. fields[4..].Where(static name => name.Length > 0)];
        Show(FirstPlayerGroup, OverKillFirstName, JoinNames(fields[0], friends), OverKillFirstIcon, GetPortraitPath(fields[1], fields[2]));
        if (ConfigMonsters.GetMonsterXmlNodeByID(Global.SafeConvertToInt32(fields[3])) is { } boss)
            Show(SecondPlayerGroup, OverKillSceName, Global.GetLang(boss.SName), OverKillSceIcon,
                $"NetImages/Monsters/{boss.PicCode:000}.png");
        if (type == MsgWithGoodsType.RobMapBoss) ShowText(Global.GetLang("[ff0000]摧毁了首领[-]"));
        else ShowText(Global.GetLang(friends.Length > 0 ? "[ff0000]一起击杀了首领[-]" : "[ff0000]击杀了首领[-]"));
    }

    private bool ShowKillStreak(string text, string[] fields)
    {
        if (GetSprNameByKillCount(Global.SafeConvertToInt32(fields[1]), out var sound) is not { Length: > 0 } effect)
            return false;
        KyAudioManager.Instance.PlaySound(sound);
        if (text.Split(':').Length < 4)
            return true;
        Show(KillStreakGroup, OtherStateName, fields[0], OtherStateIcon, GetPortraitPath(fields[2], fields[3]));
        LoadTeXiao(OtherStateEffectObj, BattleEffectFolder + effect);
        return true;
    }

    private static string JoinNames(string first, string[] friends) => friends switch
    {
        [] => first,
        [var friend] => string.Format(Global.GetLang("{0}和{1}"), first, friend),
        _ => string.Format(Global.GetLang("{0}和{1}位伙伴"), first, friends.Length),
    };

    private void ShowTerritory(string holder, string eventCode)
    {
        var guard = holder switch { "2" => "LD_HuZhuB", "1" => "LD_HuZhuA", _ => "" };
        if (holder == "0") Show(TerritoryResultGroup, LingDiSuccess, Global.GetLang(eventCode), null, "");
        else if (guard.Length > 0 && eventCode == "1") Show(TerritoryDefenceGroup, null, "", LingDiDeffense, $"NetImages/Face/{guard}.png");
        else if (guard.Length > 0 && eventCode == "2") Show(TerritoryAttackGroup, null, "", LingDiAttack, $"NetImages/Face/{guard}.png");
    }

    private void Show(int group, UILabel? name, string text, ShowNetImage? image, string path)
    {
        tipObj[group].SetActive(true);
        if (name != null) name.text = text;
        if (image == null)
            return;
        NetImageManager.instance.LoadNow(path); // otherwise the banner would first show an empty frame
        image.URL = path;
    }

    private void ShowText(string text)
    {
        KillInfoTxt?.Host.SetActive(true);
        if (KillInfoTxt != null) KillInfoTxt.text = text;
    }

    /// <summary>Returns the portrait for an occupation and sex. Both come from the server, so only numbers may become part of the
    /// path.</summary>
    private static string GetPortraitPath(string occupation, string sex) =>
        string.Create(CultureInfo.InvariantCulture,
            $"NetImages/Face/{Global.SafeConvertToInt32(occupation)}{Global.SafeConvertToInt32(sex)}_0.png");
}
