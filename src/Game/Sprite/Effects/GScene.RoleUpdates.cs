namespace ZaVidaRideva.GameEngine.Scene;

// The server tells how roles look and how strong they are.
public partial class GScene
{
    private const int Mounting = 1, TaskDone = 8, PetRecalled = 0, PetSent = 1, PetFields = 7;

    /// <summary>The leader has changed his clothes, or another role has put on or taken off something.</summary>
    public void ServerChangeCode(ChangeEquipData? changeEquipData) => RunIfMapLoaded(() =>
    {
        if (changeEquipData == null)
        {
            if (Leader is { } own && (own.VLife > 0 || own.CurrentTraState == GSprite.TransformationState.TaiTanTra)) ChangeBodyCode(own);
            return;
        }
        if (changeEquipData.EquipGoodsData is not { } item || Global.FindRoleDataByID(changeEquipData.RoleID) is not { } role)
            return;
        var worn = role.GoodsDataList ??= [];
        // What a role wore when it came into sight has no number of its own.
        var place = worn.FindIndex(goods => goods.Id == item.Id && goods.Id > 0);
        if (place < 0) place = worn.FindIndex(goods => goods.GoodsID == item.GoodsID);
        if (place < 0 && item.Using != 0) worn.Add(item);
        else if (item.Using != 0) worn[place] = item;
        else if (place >= 0) worn.RemoveAt(place);
        if (item.Using != 0) worn.RemoveAll(goods => goods != item && IsSamePlace(goods, item));
        if (ObjectsManager.FindSprite(changeEquipData.RoleID) is not { } sprite)
            return;
        sprite.Wears = WornBy(role);
        if (Global.GetGoods3DResNameByID(item.GoodsID).Length > 0) ChangeBodyCode(sprite);
    });

    /// <summary>Dresses somebody anew, by what is known of him.</summary>
    public static void ChangeBodyCode(GSprite sprite) => sprite.LoadRoleRes();

    /// <summary>A role carries another soul artifact.</summary>
    public void RefreshSpriteHorcrux(int roleId) => ObjectsManager.FindSprite(roleId)?.UpdateRoleHorcruxObj();

    public void NotifyOtherLevelUpSprite(int roleId, int shenGe, int level)
    {
        if (Global.FindRoleDataByID(roleId) is not { } role || ObjectsManager.FindSprite(roleId) is not { VLife: > 0 } sprite)
            return;
        role.Level = level;
        role.ChangeLifeCount = shenGe;
        if (sprite.VLevel < level && !IsHiddenBySettings(GSpriteTypes.Other)) sprite.VLevel = level;
    }

    /// <summary>The guide for newcomers waits for some tasks.</summary>
    public void ServerCompeteTask(int roleID, int npcID, int taskID, int cmdState) => RunIfMapLoaded(() =>
    {
        if (roleID == Leader?.RoleID) UIEventCenter.Instance.Execute(EventType.NewerGuild_TriggerEvent, TaskDone, taskID);
    });

    /// <summary>The leader has learnt something from what he did.</summary>
    /// <param name="newExperience">What was gained.</param>
    /// <param name="exExp">The share of it that the month's card has brought.</param>
    /// <param name="action">Gets the words that tell of it.</param>
    public void ServerExpChange(int roleID, long experience, int level, long newExperience, int isHint, int exExp, Action<string>? action) => RunIfMapLoaded(() =>
    {
        if (Leader is not { } leader || Global.Data.roleData is not { } role)
            return;
        var before = role.Level;
        role.Experience = experience;
        role.Level = level;
        leader.VLevel = level;
        if (newExperience != 0 && isHint > 0)
            action?.Invoke(exExp > 0
                ? StrExt.Format(Global.GetLang("经验 +{0}(月 +{1})"), $"{newExperience:N0}", $"{exExp:N0}")
                : StrExt.Format(Global.GetLang("经验 +{0}"), $"{newExperience:N0}"));
        if (level == before)
            return;
        Super.AutoSystemChatItemsArray = null; // Now he should read other lines while maps load.
        leader.AddUpLevelEffect();
        KyAudioManager.Instance.PlaySound("LevUp", 1, 0);
        UIEventCenter.Instance.Execute(EventType.RoleLevelUpTemp);
        CheckActivityTipStateManager_Proxy.CheckActivityTipStateForZhuanShengXiuWei(true);
    });

    public void ServerUpdateRoleData(int roleID, int maxLifeV, int maxMagicV, int currentLifeV, int currentMagicV) => RunIfMapLoaded(() =>
    {
        if (RoleDataOf(roleID) is { } role) (role.MaxMagicV, role.MagicV) = (maxMagicV, currentMagicV);
        RefreshSpriteLife(SetLife(roleID, currentLifeV, maxLifeV, raises: true));
    });

    public void ServerUpdateOtherRoleLifeData(int roleID, int maxLifeV, int currentLifeV) => RefreshSpriteLife(SetLife(roleID, currentLifeV, maxLifeV));

    /// <summary>The shield of a monster has changed: it may break now.</summary>
    public void ServerUpdateMonsterHuDun(int roleID, int hudun, long replyTime)
    {
        if (!Global.Data.SystemMonsters.TryGetValue(roleID, out var monster))
            return;
        var before = monster.Hudun;
        monster.Hudun = hudun;
        monster.NextHudunFullTick = replyTime;
        if (ObjectsManager.FindSprite(roleID) is not { } sprite)
            return;
        sprite.Hudun = hudun;
        sprite.NextHudunFullTick = replyTime;
        sprite.ManageMonsterHuDunEffect(before > 0 && hudun == 0);
        RefreshSpriteLife(sprite);
    }

    /// <summary>Somebody gets on a mount (1) or off. Who was on his way goes on.</summary>
    public void ServerHorse(int roleID, int horseType, int horseDbID, int horseID, int horseBodyID) => RunIfMapLoaded(() =>
    {
        if (roleID != Global.Data.RoleID)
        {
            if (horseType == Mounting && ObjectsManager.FindSprite(roleID) is { Action: not GActions.Death } rider) rider.Action = GActions.Stand;
            return;
        }
        var role = Global.Data.roleData!;
        role.HorseDbID = horseDbID;
        if (Leader is not { } leader)
            return;
        // Who has stopped in this moment, to work, to speak or to strike, has his way until the next frame.
        var isUnderWay = StoryBoard.FindStoryBoard(roleID) is { IsOver: false };
        if (horseType == Mounting)
        {
            role.LastHorseID = horseDbID;
            if (leader.Action != GActions.Stand)
            {
                leader.Action = GActions.Stand;
                Report(leader, GActions.Stand);
            }
        }
        if (isUnderWay) LinearMove(leader, leader.Destination, GActions.Run, leader.ExtAction, noMouseHint: true);
    });

    /// <summary>A pet was called back, or sent out as "number$name$level$body$x$y$direction".</summary>
    public void ServerPet(int roleID, int petType, int extTag1, string extTag2) => RunIfMapLoaded(() =>
    {
        switch (petType)
        {
            case PetRecalled when ObjectsManager.FindSprite(extTag1) is { } pet:
                pet.ExternalDeath();
                Part();
                break;
            case PetSent when extTag2.Split('$') is { Length: PetFields } fields && Global.CanShowRolePet(true):
                ObjectsManager.FindSprite(ConvertExt.SafeConvertToInt32(fields[0]))?.ExternalDeath();
                Part();
                break;
        }

        // Whoever tells of the new pet itself gives it to its master.
        void Part()
        {
            if (roleID == Global.Data.RoleID && Leader != null) Leader.Pet = null;
        }
    });

    /// <summary>Only one of a kind is worn: a new coat takes the place of the old one, whose end nobody tells.</summary>
    private static bool IsSamePlace(GoodsData one, GoodsData other)
    {
        return PlaceOf(one) == PlaceOf(other);

        static int PlaceOf(GoodsData goods) => (ItemCategories)Global.GetCategoriyByGoodsID(goods.GoodsID) switch
        {
            ItemCategories.WuQi_Dun => (int)ItemCategories.WuQi_Dun,
            ItemCategories.ShouHuChong => (int)ItemCategories.ChongWu,
            >= ItemCategories.EquipWeaponMin and <= ItemCategories.EquipWeaponMax => (int)ItemCategories.EquipWeaponMin,
            var category => (int)category,
        };
    }
}
