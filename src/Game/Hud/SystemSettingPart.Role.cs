namespace Dawnmere.Game;

// Settings of the character: automatic actions, and which players are visible and may send messages.
public sealed partial class SystemSettingPart
{
    public GCheckBox DrinkLifePotions = null!, DrinkManaPotions = null!;
    public UISlider LifeShare = null!, MagicShare = null!;
    public UILabel LifeShareValue = null!, MagicShareValue = null!;
    public GCheckBox TeleportAway = null!, ReturnToTown = null!;
    public GCheckBox TakeGear = null!, TakePotions = null!, TakeCoins = null!, TakeOtherItems = null!;
    public GButton OtherItemsBtn = null!;
    public GCheckBox SpareElites = null!, SpareBosses = null!;
    public GCheckBox HideOtherPlayers = null!, HideCompanions = null!, HideTeamMembers = null!, RefuseWhispers = null!,
        RefuseTeamInvites = null!,
        AutoMount = null!;

    private void BindRole()
    {
        var fight = Global.Data.AutoFightData!;
        var system = Global.Data.SysSetting!;
        (LifeShare.value, MagicShare.value) = (fight.LifeLessThanX / 100f, fight.MagicLessThanX / 100f);
        Bind(LifeShare, LifeShareValue, value => fight.LifeLessThanX = (int)MathF.Round(value * 100));
        Bind(MagicShare, MagicShareValue, value => fight.MagicLessThanX = (int)MathF.Round(value * 100));
        Bind(DrinkLifePotions, fight.LifeLessThanXDo, on => fight.LifeLessThanXDo = on);
        Bind(DrinkManaPotions, fight.MagicLessThanXDo, on => fight.MagicLessThanXDo = on);
        Bind(TeleportAway, fight.LifeLessThanXDoSJ, on => fight.LifeLessThanXDoSJ = on);
        Bind(ReturnToTown, fight.LifeLessThanXDoHC, on => fight.LifeLessThanXDoHC = on);
        Bind(TakeGear, fight.ZhuangBei, on => fight.ZhuangBei = on);
        Bind(TakePotions, fight.YaoPin, on => fight.YaoPin = on);
        Bind(TakeCoins, fight.JinBi, on => fight.JinBi = on);
        Bind(TakeOtherItems, fight.QiTaDaoJu, on => fight.QiTaDaoJu = on);
        OtherItemsBtn.OnClick = static _ => UIManager.Instance.OpenUI(UIDefine.SVOtherShiQuSetting);
        Bind(SpareElites, fight.DontAttackJingYing, on => fight.DontAttackJingYing = on);
        Bind(SpareBosses, fight.DontAttackBigBoss, on => fight.DontAttackBigBoss = on);
        Bind(HideOtherPlayers, system.HideOtherRoles, on => system.HideOtherRoles = on);
        Bind(HideCompanions, system.HideOtherPetes, on => system.HideOtherPetes = system.HideOtherHero = on);
        Bind(HideTeamMembers, system.HideTeamMembersFace, on => system.HideTeamMembersFace = on);
        Bind(RefuseWhispers, system.RefusePrivateChat, on => system.RefusePrivateChat = on);
        Bind(RefuseTeamInvites, system.RefuseTeamRequest, on => system.RefuseTeamRequest = on);
        Bind(AutoMount, system.ChkAutoQiMa, on => system.ChkAutoQiMa = on);
    }

    private static void Bind(GCheckBox box, bool isOn, Action<bool> set)
    {
        box.Check = isOn;
        box.CheckChanged = (_, _) => set(box.Check);
    }
}
