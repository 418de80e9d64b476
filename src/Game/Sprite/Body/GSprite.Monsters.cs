using System.Globalization;
using System.Numerics;

namespace ZaVidaRideva.GameEngine.Sprite;

/// <remarks>Monsters. Some of them are carts, flags and orbs, whose names tell the owner.</remarks>
public partial class GSprite
{
    private const string OwnColor = "6ECAEC", EnemyColor = "BB1F20", VacantColor = "FFFFFF", OwnGuildColor = "5AAC46",
        OwnFlagColor = "084C7E", EnemyFlagColor = "960500", OwnTowerColor = "00561E";
    private const int BodyLoadedEvent = 1000037;
    private const int LowLifeBar = 2, KilledByShare = 2, LowLifeEffect = 16;

    public MonsterNPCResLoader? MonsterLoader { get; private set; }

    private MonsterData? MonsterRecord => Global.Data.SystemMonsters.GetValueOrDefault(RoleID);

    private static int OwnGuild => Global.Data.roleData?.HangHuiID ?? 0;

    /// <summary>Whether the monster follows an owner and cannot be selected.</summary>
    private bool IsMinion => MasterRoleID != 0 && MonsterType is not (MonsterTypes.ShenLongZhu or MonsterTypes.SV_ShenShou
        or MonsterTypes.SV_KuLou or MonsterTypes.EscortTarget or MonsterTypes.EscortClubTarget);

    /// <summary>Creates the root of a monster on the map, with its effects. The body is loaded later.</summary>
    public void LoadMonsterRoot()
    {
        MonsterLoader?.Stop();
        MonsterLoader = null;
        var row = ConfigMonsters.GetMonsterXmlNodeByID(ExtensionID);
        if (row is { IsCollide: true }) CreateRoot(row.CollideCenter, row.CollideSize);
        else CreateRoot(DefaultCenter, DefaultSize);
        SetBodySize(row?.CollideSize ?? Vector3.Zero);
        if (MonsterRecord is { } monster)
        {
            JingMaiIDs = ConfigJingYuanXiaoGuoIcon.Instance.GetMonsterBufferXiaoGuoType(monster);
            foreach (var buff in monster.MBuff ?? []) StatusEffects.Show(buff.BufferID, buff.StartTime + buff.BufferSecs * 1000L);
            if (MonsterInfoManager.IsMustShowBar(MonsterType)) UpdateMonsterName();
            else SetOwnerName(monster, row);
            if (monster.MoveData.Length > 0) Global.Data.GameScene?.LinearMove(this, monster.MoveData, monster.MoveSpeed);
        }
        if (row is { BirthEffects: > 0 }) Global.Data.GameScene?.AddRoleDeco(this, row.BirthEffects, isDestroy: true, Vector3.Zero, null);
        if (row is { XueTiaoType: [LowLifeBar, ..], KillType: KilledByShare } && VLife / VLifeMax <= row.BloodPercent / 100.0)
        {
            Global.Data.GameScene?.AddRoleDeco(this, LowLifeEffect, isDestroy: false, Vector3.Zero, null);
            IsActiveBossLowLifeEffect = true;
        }
        TunnelManager.Instance.UseSingle(TunnelIds.MonsterLoaded, TunnelData.Make(RoleID));
    }

    public void LoadMonsterBody()
    {
        MonsterLoader?.Stop();
        var data = new MonsterNPCLoaderData
        {
            BirthAnim = ConfigMonsters.GetMonsterXmlNodeByID(ExtensionID)?.BirthAnim ?? 0,
            resName = ConfigMonsters.GetMonster3DResNameByID(ExtensionID),
            spriteType = GSpriteTypes.Monster,
            typeID = ExtensionID,
            parent = The3DGameObject,
            layer = The3DGameObject!.Layer,
            isActive = TagType != "0",
        };
        Global.GetHandWeaponIDs(ExtensionID, GSpriteTypes.Monster, data);
        MonsterLoader = new MonsterNPCResLoader(data, OnMonsterLoadCompleted);
    }

    public void OnMonsterLoadCompleted(MonsterNPCLoaderData data, SceneObject? body)
    {
        MonsterLoader = null;
        if (body == null)
        {
            // Without a model in the table another request would be useless.
            if (string.IsNullOrEmpty(data.resName))
                return;
            RetryLater(() =>
            {
                if (!BodyObject.Exists()) Global.Data.GameScene?.AddWaitingLoadMonster(this);
            });
            return;
        }
        var row = ConfigMonsters.GetMonsterXmlNodeByID(ExtensionID);
        var isCommon = MonsterType == MonsterTypes.Normal;
        // First the monster's own colours, because the colour of an active effect such as frost is mixed into them.
        body.SetActive(true);
        if (MasterRoleID == 0) Global.ReplaceMaterials4Monster(body, ExtensionID);
        if (isCommon) MonsterVariation.ApplyShade(body, RoleID);
        // Before the body gets the effects of active buffs, which must stay visible.
        if (MasterRoleID != 0) DisableEffects(body);
        SetCreatureBody(body, (float)ConfigMonsters.GetMonster3DResScaleByID(ExtensionID) * (isCommon ? MonsterVariation.SizeOf(RoleID)
            : 1));
        StartFirstAction();
        if (MasterRoleID == 0 && ConfigDecoration.GetDecorationVOByCode(row?.BossDeco ?? -1) is { HangPos: 1, ResName.Length: > 0 } deco)
            _ = new FxResLoader(new FxResLoaderData { assetName = deco.ResName, parent = CurrTrans }, null);
        if (MonsterRecord is { isRemoveAnother: true } monster)
        {
            monster.isRemoveAnother = false;
            Global.Data.GameScene?.ServerRoleLeave(-RoleID);
        }
        UIEventCenter.Instance.Execute(BodyLoadedEvent, [this]);
    }

    /// <summary>Hides the effects on the body of a summoned monster. The pool enables them again for the next monster.</summary>
    private static void DisableEffects(SceneObject body)
    {
        foreach (var renderer in body.GetComponentsInChildren<Renderer>(includeInactive: true))
            if (renderer is not SkinnedMeshRenderer && renderer.SharedMaterials.Exists(IsParticleMaterial)) renderer.Enabled = false;
        foreach (var effect in body.GetComponentsInChildren<ManualUpdateBehaviour>(includeInactive: true)) effect.Enabled = false;

        static bool IsParticleMaterial(Material? material) =>
            material.OrNull()?.Shader?.Name.Contains("Particle", StringComparison.Ordinal) == true;
    }

    /// <summary>Starts the monster's first animation: it appears, sleeps, or continues what the server has requested. The fuse of a bomb
    /// has already burnt for a while.</summary>
    private void StartFirstAction()
    {
        if (MonsterType is MonsterTypes.GoldCopyMapBomb or MonsterTypes.GoldCopyMapNewBomb && AnimatorComponent?.CurrentClip is { } fuse)
            AnimatorComponent.Play(fuse.Name, Math.Abs(5 - (DeadTime - Global.GetCorrectLocalTime()) / 1000) / 10f);
        if (TagType == "0") Action = GActions.Sleep;
        else if (AnimationController != null && Action == GActions.Stand) AnimationController.SetState(SpriteAnimState.Birth);
        if (MonsterType == MonsterTypes.SV_ShenShou && MonsterRecord is { IsShowShenShouAni: true } beast)
        {
            beast.IsShowShenShouAni = false;
            AnimationController?.SetState(beast.ShenShouStatus == 1 ? SpriteAnimState.StandUp : SpriteAnimState.SitDown);
        }
        // Do this in the same frame, so that a monster that climbs out of the ground does not stand there first.
        AnimationController?.Update();
        ChangeAction(LastAction);
    }

    private void SetCreatureBody(SceneObject body, float scale)
    {
        var initialScale = body.GetComponent<ManagedObject>()?.InitScale ?? Vector3.One;
        ReplaceBody(body, isRole: false, scale > 0 ? initialScale * scale : initialScale);
        LoadReal3DWeaponOk = Load3DResOK = true;
    }

    /// <summary>Sets the name of a monster that belongs to a player or guild.</summary>
    private void SetOwnerName(MonsterData monster, MonsterVO? row)
    {
        var isOurs = monster.OwnFaction != 0 && monster.OwnFaction == OwnGuild;
        switch (MonsterType)
        {
            case MonsterTypes.ShenLongZhu when ConfigMonsters.GetMonsterXmlNodeByID(monster.BattleWitchSide) is { } pearl:
                SetPearlName(monster, pearl, isOurs);
                break;
            case MonsterTypes.SV_HuaChe:
                SetMonsterName(monster.RoleName, MonsterNameColor);
                ShowEscortCircle(0);
                break;
            case MonsterTypes.EscortTarget:
                var isMine = MasterRoleID == Global.Data.RoleID;
                SetMonsterName(monster.RoleName.Replace("\\n", "\n", StringComparison.Ordinal), isMine ? OwnColor : EnemyColor);
                if (isMine) ShowEscortCircle(0.05f);
                break;
            case MonsterTypes.EscortClubTarget:
                SetMonsterName($"{monster.RoleName}{LangVO.GetContent(5023064)}\n{MonsterName}", isOurs ? OwnColor : EnemyColor);
                MonsterFashion = monster.BiaoBrokenState >= 1 ? "hh_yishunhuai" : "";
                if (isOurs) ShowEscortCircle(0);
                break;
            case MonsterTypes.HJWangDuFlag:
                HangHuiID = monster.OwnFaction;
                var blessing = ConfigHuanJingSBK.Instance.ListHuanJingSBKVOCfg is [var siege, ..]
                    && ConfigBuffer.Instance.GetBufferVODataById(siege.FightBUFF) is { } buff ? $"\n({Global.GetLang(buff.Desc)})" : "";
                SetFlagName(monster, row, blessing, isOurs ? OwnTowerColor : EnemyFlagColor);
                break;
            default:
                if (Global.CurrentSceneUIClass == SceneUIClasses.WangDuCheng
                    && ConfigDuChengZhengBa.Instance.BelongToWangDuFlag(monster.ExtensionID))
                    SetFlagName(monster, row, "", isOurs ? OwnFlagColor : EnemyFlagColor);
                break;
        }
    }

    private void SetPearlName(MonsterData monster, MonsterVO pearl, bool isOurs)
    {
        var owner = TextSanitizer.ForLabel(monster.BelongToName);
        HangHuiID = monster.OwnFaction;
        if (owner.Length == 0) SetMonsterName($"{Global.GetLang("无归属")}\n{Global.GetLang(pearl.SName)}\n", VacantColor);
        else SetMonsterName($"{owner}\n{Global.GetLang(pearl.SName)}\n", isOurs ? OwnGuildColor : EnemyColor);
        if (CommonFacade.GetEffectID?.Invoke(ExtensionID, IsProtected(monster) && !isOurs) is { } effect)
            Global.Data.GameScene?.AddRoleDeco(this, effect, isDestroy: false, Vector3.Zero, null);
    }

    /// <param name="ownedColor">Colour of the name if the flag belongs to a guild.</param>
    private void SetFlagName(MonsterData monster, MonsterVO? row, string suffix, string ownedColor)
    {
        if (monster.OwnFaction == 0) SetMonsterName($"{Global.GetLang("无人占领")}\n{MonsterName}{suffix}", VacantColor);
        else SetMonsterName($"{TextSanitizer.ForLabel(monster.BelongToName)}\n{Global.GetLang(row?.SName)}{suffix}", ownedColor);
    }

    private void SetMonsterName(string text, string? color)
    {
        MonsterName = text;
        MonsterNameColor = color;
        RoleInfoUpdated = true;
        RoleInfoBasicUpdated = true;
    }

    /// <summary>Whether the monster is protected from other guilds for a while.</summary>
    private static bool IsProtected(MonsterData monster) =>
        long.TryParse(monster.Tag, CultureInfo.InvariantCulture, out var seconds)
            && seconds * TimeSpan.TicksPerSecond > Global.GetCorrectDateTime().Ticks;

    /// <summary>Shows the area in which a player accompanies a cart.</summary>
    private void ShowEscortCircle(float height) => EngineUtils.LoadChildRes("EscortCircle", "Decoration/YuJing_yabiao_01", The3DGameObject,
        new Vector3(0, height, 0), CacheType.NotCache, 1, -1, OnEscortDecoLoaded, isSetLocalPos: true);

    public void OnEscortDecoLoaded(ChildResLoaderData data, SceneObject? circle)
    {
        const int modelRadius = 33;
        if (circle == null)
            return;
        var radius = MonsterType switch
        {
            MonsterTypes.SV_HuaChe => ConfigHuaCheXunYou.Instance.GetHuaCheXunYouVODataById(1)?.SafeArea,
            MonsterTypes.EscortClubTarget => ConfigHangHuiYaBiaoInFo.Instance.GetHangHuiYaBiaoInFoVODataById(1, false)?.YaSongFanWei,
            _ when TunnelManager.Instance.UseSingle(TunnelIds.EscortRange) is { } answer && answer.GetData<bool>() =>
                answer.GetData<int>(1),
            _ => (int?)null,
        };
        if (radius is { } known)
            circle.Transform.SetLocal(Vector3.Zero, Quaternion.Identity, new Vector3(Math.Max(1, known / modelRadius)));
    }
}
