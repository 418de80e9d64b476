using System.Globalization;

namespace Dawnmere.Game;

/// <summary>Tells for four seconds what has happened in a battle. Whoever wants one loads the panel, keeps it in <see cref="instance"/>
/// and shows it; the next event gets a panel of its own.</summary>
public sealed class BattleBroadCast : DefaultPanel
{
    private const float DisplayTime = 4;
    private const string BattleEffectFolder = "UITeXiao/Prefabs/kuafufuben/";
    private const string TreasureEffectFolder = "UITeXiao/Prefabs/cangbaotu/";

    // Groups of the banner: who is on a row of kills, two parties, an event, a find, and three of territories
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

    /// <summary>Puts an effect in the place of the one before.</summary>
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

    /// <summary>The effect of so many kills in a row, and what is called out; nothing below five.</summary>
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

    /// <summary>Who has fallen in a fight of five against five, in the colours of the sides.</summary>
    public static string Get5V5KillerInfo(string text) => text.Split(':') switch
    {
        ["1", var one, var other] => LangVO.GetContent(611147, other, one, SHColor.red, SHColor.I),
        ["2", var one, var other] => LangVO.GetContent(611148, other, one, SHColor.I, SHColor.red),
        ["3", var one, _] => LangVO.GetContent(611146, one, SHColor.red),
        _ => "",
    };

    public static string GetTeXiaoName(int flag) =>
        flag switch { 2 => BattleEffectFolder + "huode_dierming", 1 => BattleEffectFolder + "huodde_disanming", _ => "" };

    /// <summary>False when there is nothing to tell.</summary>
    private bool Fill(MsgWithGoodsType type, string text, string[] fields)
    {
        switch (type)
        {
            case MsgWithGoodsType.OverBattleKilling or MsgWithGoodsType.OverBHBattleKilling:
                Show(FirstPlayerGroup, OverKillFirstName, fields[0], OverKillFirstIcon, GetPortraitPath(fields[1], fields[2]));
                Show(SecondPlayerGroup, OverKillSceName, fields[3], OverKillSceIcon, GetPortraitPath(fields[4], fields[5]));
                break;
            case MsgWithGoodsType.KillKuaFuBoss or MsgWithGoodsType.RobMapBoss:
                // Behind the boss stand the names of those who have won with the first one.
                string[] friends = [.. fields[4..].Where(static name => name.Length > 0)];
                Show(FirstPlayerGroup, OverKillFirstName, JoinNames(fields[0], friends), OverKillFirstIcon, GetPortraitPath(fields[1], fields[2]));
                if (ConfigMonsters.GetMonsterXmlNodeByID(Global.SafeConvertToInt32(fields[3])) is { } boss)
                    Show(SecondPlayerGroup, OverKillSceName, Global.GetLang(boss.SName), OverKillSceIcon,
                        $"NetImages/Monsters/{boss.PicCode:000}.png");
                ShowText(Global.GetLang(type == MsgWithGoodsType.RobMapBoss ? "[ff0000]摧毁了首领[-]" : friends.Length > 0
                    ? "[ff0000]一起击杀了首领[-]" : "[ff0000]击杀了首领[-]"));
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
                LoadTeXiao(NewTeXiaoObj, fields[0] switch { "1" => BattleEffectFolder + "huode_diyiming", "2" => BattleEffectFolder + "huode_dierming",
                    "3" => BattleEffectFolder + "huodde_disanming", _ => "" });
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
                if (GetSprNameByKillCount(Global.SafeConvertToInt32(fields[1]), out var sound) is not { Length: > 0 } effect)
                    return false;
                KyAudioManager.Instance.PlaySound(sound);
                if (text.Split(':').Length < 4)
                    break;
                Show(KillStreakGroup, OtherStateName, fields[0], OtherStateIcon, GetPortraitPath(fields[2], fields[3]));
                LoadTeXiao(OtherStateEffectObj, BattleEffectFolder + effect);
                break;
        }
        return true;
    }

    private static string JoinNames(string first, string[] friends) => friends switch
    {
        [] => first,
        [var friend] => string.Format(Global.GetLang("{0}和{1}"), first, friend),
        _ => string.Format(Global.GetLang("{0}和{1}位伙伴"), first, friends.Length),
    };

    private void ShowTerritory(string holder, string deed)
    {
        var guard = holder switch { "2" => "LD_HuZhuB", "1" => "LD_HuZhuA", _ => "" };
        if (holder == "0") Show(TerritoryResultGroup, LingDiSuccess, Global.GetLang(deed), null, "");
        else if (guard.Length > 0 && deed == "1") Show(TerritoryDefenceGroup, null, "", LingDiDeffense, $"NetImages/Face/{guard}.png");
        else if (guard.Length > 0 && deed == "2") Show(TerritoryAttackGroup, null, "", LingDiAttack, $"NetImages/Face/{guard}.png");
    }

    private void Show(int group, UILabel? name, string text, ShowNetImage? picture, string path)
    {
        tipObj[group].SetActive(true);
        if (name != null) name.text = text;
        if (picture == null)
            return;
        NetImageManager.instance.LoadNow(path); // the strip would begin with an empty ring
        picture.URL = path;
    }

    private void ShowText(string text)
    {
        KillInfoTxt?.Host.SetActive(true);
        if (KillInfoTxt != null) KillInfoTxt.text = text;
    }

    /// <summary>By occupation and sex. They come from the server, so only numbers find their way into a path.</summary>
    private static string GetPortraitPath(string one, string other) =>
        string.Create(CultureInfo.InvariantCulture,
            $"NetImages/Face/{Global.SafeConvertToInt32(one)}{Global.SafeConvertToInt32(other)}_0.png");
}
