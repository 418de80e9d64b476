namespace ZaVidaRideva.GameEngine.Scene;

// Equipment, level and life of characters, as the server reports them.
public partial class GScene
{
    private const int MountCommand = 1, TaskDone = 8, PetRecalledCommand = 0, PetSentCommand = 1, PetFieldCount = 7;

    /// <summary>Called when the equipment of the leader has changed (null), or when another player has put on or taken off an
    /// item.</summary>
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
        // Items that a player wore when he came into sight have no id, so they are found by GoodsID.
        var place = worn.FindIndex(goods => goods.Id == item.Id && goods.Id > 0);
        if (place < 0) place = worn.FindIndex(goods => goods.GoodsID == item.GoodsID);
        if (place < 0 && item.Using != 0) worn.Add(item);
        else if (item.Using != 0) worn[place] = item;
        else if (place >= 0) worn.RemoveAt(place);
        if (item.Using != 0) worn.RemoveAll(goods => goods != item && UsesSameSlot(goods, item));
        if (ObjectsManager.FindSprite(changeEquipData.RoleID) is not { } sprite)
            return;
        sprite.WornGoods = WornGoodsOf(role);
        if (Global.GetGoods3DResNameByID(item.GoodsID).Length > 0) ChangeBodyCode(sprite);
    });

    /// <summary>Loads the current equipment of a character.</summary>
    public static void ChangeBodyCode(GSprite sprite) => sprite.LoadRoleRes();

    /// <summary>Called when a character has changed its soul artifact.</summary>
    public void RefreshSpriteHorcrux(int roleId) => ObjectsManager.FindSprite(roleId)?.UpdateRoleHorcruxObj();

    public void NotifyOtherLevelUpSprite(int roleId, int shenGe, int level)
    {
        if (Global.FindRoleDataByID(roleId) is not { } role || ObjectsManager.FindSprite(roleId) is not { VLife: > 0 } sprite)
            return;
        role.Level = level;
        role.ChangeLifeCount = shenGe;
        if (sprite.VLevel < level && !IsHiddenBySettings(GSpriteTypes.Other)) sprite.VLevel = level;
    }

    /// <summary>Tells the tutorial that a quest is completed.</summary>
    public void ServerCompeteTask(int roleID, int npcID, int taskID, int cmdState) => RunIfMapLoaded(() =>
    {
        if (roleID == Leader?.RoleID) UIEventCenter.Instance.Execute(EventType.NewerGuild_TriggerEvent, TaskDone, taskID);
    });

    /// <summary>Called when the leader has gained experience.</summary>
    /// <param name="newExperience">The gained experience.</param>
    /// <param name="exExp">The part of it that comes from the monthly card.</param>
    /// <param name="action">Receives the text for the player.</param>
    public void ServerExpChange(int roleID, long experience, int level, long newExperience, int isHint, int exExp,
        Action<string>? action) => RunIfMapLoaded(() =>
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
        // Forget the tips of the loading screen, because they depend on the level.
        Super.AutoSystemChatItemsArray = null;
        leader.AddUpLevelEffect();
        KyAudioManager.Instance.PlaySound("LevUp", 1, 0);
        UIEventCenter.Instance.Execute(EventType.RoleLevelUpTemp);
        CheckActivityTipStateManager_Proxy.CheckActivityTipStateForZhuanShengXiuWei(true);
    });

    public void ServerUpdateRoleData(int roleID, int maxLifeV, int maxMagicV, int currentLifeV, int currentMagicV) => RunIfMapLoaded(() =>
    {
        if (RoleDataOf(roleID) is { } role)
        {
            role.MaxMagicV = maxMagicV;
            role.MagicV = currentMagicV;
        }
        RefreshSpriteLife(SetLife(roleID, currentLifeV, maxLifeV, isRevival: true));
    });

    public void ServerUpdateOtherRoleLifeData(int roleID, int maxLifeV, int currentLifeV) =>
        RefreshSpriteLife(SetLife(roleID, currentLifeV, maxLifeV));

    /// <summary>Called when the shield of a monster has changed. If it is used up, it breaks.</summary>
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

    /// <summary>Called when a character has mounted (1) or dismounted. If the leader was on his way, he continues.</summary>
    public void ServerHorse(int roleID, int horseType, int horseDbID, int horseID, int horseBodyID) => RunIfMapLoaded(() =>
    {
        if (roleID != Global.Data.RoleID)
        {
            if (horseType == MountCommand && ObjectsManager.FindSprite(roleID) is { Action: not GActions.Death } rider)
                rider.Action = GActions.Stand;
            return;
        }
        var role = Global.Data.roleData!;
        role.HorseDbID = horseDbID;
        if (Leader is not { } leader)
            return;
        if (leader.MovingSpeedMills == 0) leader.MoveSpeed = leader.NormalMoveSpeed;
        // A leader who stops in this frame, to work, talk or attack, still has his path until the next one.
        var isUnderWay = StoryBoard.FindStoryBoard(roleID) is { IsOver: false };
        if (horseType == MountCommand)
        {
            role.LastHorseID = horseDbID;
            if (leader.Action != GActions.Stand)
            {
                leader.Action = GActions.Stand;
                SendAction(leader, GActions.Stand);
            }
        }
        if (isUnderWay) LinearMove(leader, leader.Destination, GActions.Run, leader.ExtAction, noMouseHint: true);
    });

    /// <summary>Called when a pet was recalled, or sent out as "id$name$level$body$x$y$direction".</summary>
    public void ServerPet(int roleID, int petType, int extTag1, string extTag2) => RunIfMapLoaded(() =>
    {
        switch (petType)
        {
            case PetRecalledCommand when ObjectsManager.FindSprite(extTag1) is { } pet:
                pet.ExternalDeath();
                Part();
                break;
            case PetSentCommand when extTag2.Split('$') is { Length: PetFieldCount } fields && Global.CanShowRolePet(true):
                ObjectsManager.FindSprite(ConvertExt.SafeConvertToInt32(fields[0]))?.ExternalDeath();
                Part();
                break;
        }

        // The new pet is assigned to its owner by another message.
        void Part()
        {
            if (roleID == Global.Data.RoleID && Leader != null) Leader.Pet = null;
        }
    });

    /// <summary>Whether two items need the same slot. The server does not report that an item was taken off if another one replaces
    /// it.</summary>
    private static bool UsesSameSlot(GoodsData one, GoodsData other)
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
