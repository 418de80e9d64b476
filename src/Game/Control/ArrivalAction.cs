namespace Dawnmere.Game;

/// <summary>What the leader does where his way ends, a walk's or a route's. Whoever sends him says all of it at once; with a new way the old errand is gone.</summary>
/// <param name="TargetID">The villager, the role, the kind of monster or the goods that it is about.</param>
/// <param name="Quest">The quest that a talk is about.</param>
/// <param name="Command">What a panel wants done.</param>
public sealed record ArrivalAction(ExtActionTypes Action, int TargetID = 0, int Quest = 0, string Command = "")
{
    /// <summary>In centimetres: from how near somebody hears the leader, and what his hands reach.</summary>
    public const int TalkRange = 450, GatherRange = 300;

    /// <summary>In centimetres: where he works, so that he does not bend over bare ground.</summary>
    private const int Beside = 150;

    private const int Arrived = 1000173;

    public static ArrivalAction None { get; } = new(ExtActionTypes.EXTACTION_NONE);

    /// <summary>Into the ring of a gate, which does not take him before he says so.</summary>
    public static ArrivalAction BeforeGate { get; } = None with { StaysBefore = true };

    /// <summary>Lamps are villagers too: they are lit.</summary>
    public static ArrivalAction TalkTo(int villager, int quest = 0) =>
        new(ConfigNPCs.GetNPCVOByID(villager) is { IsGatherNPC: true } or { IsZhuoZiCaiJiNPC: true }
            ? ExtActionTypes.EXTACTION_CAIJI : ExtActionTypes.EXTACTION_NPCDLG, villager, quest);

    /// <summary>What a click on somebody wants of him; <see cref="None"/> when he is only looked at, or fought.</summary>
    public static ArrivalAction For(GSprite sprite) => sprite switch
    {
        { SpriteType: GSpriteTypes.NPC } => TalkTo(sprite.RoleID - GScene.FirstNpc),
        { SpriteType: GSpriteTypes.Monster, MonsterType: MonsterTypes.CaiJi or MonsterTypes.CaiJiByTime } => new(ExtActionTypes.EXTACTION_CAIJI, sprite.RoleID - GScene.FirstNpc),
        { SpriteType: GSpriteTypes.FakeRole, FakeRoleType: FakeRoleTypes.DiaoXiang or FakeRoleTypes.DiaoXiang2 or FakeRoleTypes.MuBei } =>
            new(ExtActionTypes.EXTACTION_NPCDLG, sprite.ExtensionID),
        _ => None,
    };

    /// <summary>Nothing comes of it: no quest asks for what grows there or for that lamp, others have won what the body has, or nobody speaks where a hero
    /// fell. Nobody can choose it, and a click means the ground behind it.</summary>
    public static bool HasNoEffect(GSprite sprite) => sprite switch
    {
        { SpriteType: GSpriteTypes.Monster, MonsterType: MonsterTypes.CaiJi } => !Global.IsQuestTarget(sprite.ExtensionID),
        { SpriteType: GSpriteTypes.NPC } =>
            ConfigNPCs.GetNPCVOByID(sprite.ExtensionID) is { IsGatherNPC: true, IsZhuoZiCaiJiNPC: false } && !Global.IsQuestTarget(sprite.ExtensionID),
        { SpriteType: GSpriteTypes.FakeRole, FakeRoleType: FakeRoleTypes.DeadBody } => sprite.LParam1 > 0,
        { SpriteType: GSpriteTypes.FakeRole, FakeRoleType: FakeRoleTypes.MuBei } => ConfigNPCs.GetNPCVOByID(sprite.ExtensionID) is { Talk: "" },
        _ => false,
    };

    /// <summary>From how near it is done at once; from farther away the leader goes nearer first.</summary>
    public int Reach => Action switch
    {
        ExtActionTypes.EXTACTION_NPCDLG => TalkRange,
        ExtActionTypes.EXTACTION_GETGOODSPACK => GroundLoot.Reach,
        ExtActionTypes.EXTACTION_CAIJI => Beside,
        _ => GatherRange,
    };

    /// <summary>The way goes after somebody, and does not end while he moves on.</summary>
    public bool Follows => Action == ExtActionTypes.EXACTION_FOLLOW;

    /// <summary>The way ends in the ring of a gate, and does not lead through. An errand that is made of this one does something else there.</summary>
    public bool StaysBefore { get => field && Action == ExtActionTypes.EXTACTION_NONE; private init; }

    /// <summary>Somebody stands where the way leads. However fast the leader comes, he does not end up inside him.</summary>
    public bool IsWithSprite => Follows || Action == ExtActionTypes.EXTACTION_NPCDLG;

    /// <summary>He lights a lamp or picks what grows, and kneels before it, not in it.</summary>
    public bool IsGathering => Action == ExtActionTypes.EXTACTION_CAIJI;

    /// <summary>A talk and the like begin as soon as he is near enough. All else waits for the end of the way.</summary>
    public bool IsTriedOnTheWay => Action is ExtActionTypes.EXTACTION_NPCDLG or ExtActionTypes.EXACTION_TARGETUI or ExtActionTypes.EXACTION_MapAutoFight;

    /// <summary>False when he is not near enough yet.</summary>
    public bool Do(GScene scene)
    {
        var data = Global.Data;
        switch (Action)
        {
            case ExtActionTypes.EXTACTION_NPCDLG:
                return scene.Talk(this);
            case ExtActionTypes.EXTACTION_KILLMONSTER when scene.AttackingSprite == null:
                if (ObjectsManager.GetGSpriteByMinDistance(TargetID) is { } foe) scene.Targets.SetTarget(foe);
                scene.StartAutoFight(TargetID, false);
                break;
            case ExtActionTypes.EXTACTION_ATTACKENEMY or ExtActionTypes.EXACTION_MapAutoFight:
                scene.StartAutoFight(-1, false);
                break;
            case ExtActionTypes.EXTACTION_AUTOFIGHTPACKUP:
                (scene.EnablePickUp, data.StandBegainTick) = (false, Global.GetCorrectLocalTime());
                break;
            case ExtActionTypes.EXTACTION_GETGOODSPACK:
                // Somebody else may have it by now. Whose bag has filled on the way is told that where he stands.
                return scene.Leader is { } leader && scene.Goods.PickUpInReach(leader, Looter.Hand) || scene.Goods.Find(TargetID) is not { } pack || !GroundLoot.HasRoom(pack);
            case ExtActionTypes.EXTACTION_CAIJI when ObjectsManager.FindSprite(GScene.FirstNpc + TargetID) is { } very:
                scene.NotifyClicked(very);
                break;
            case ExtActionTypes.EXTACTION_CAIJI or ExtActionTypes.EXTACTION_CAIJIMonster:
                if (ObjectsManager.GetGSpriteByMinDistance(TargetID) is { } plant) scene.NotifyClicked(plant);
                break;
            case ExtActionTypes.EXTACTION_XUNBAO:
                data.CBTState = CangBaoTuState.DaoDa;
                PlayZone.EndMoveXunBao_Proxy();
                break;
            case ExtActionTypes.EXACTION_TARGETUI:
                return ConfigFunctionWord.ExecCmd(Command);
            case ExtActionTypes.EXACTION_YeWaiCaiKuang:
                data.RefreshYWCKData();
                break;
            case ExtActionTypes.EXACTION_Event:
                UIEventCenter.Instance.Execute(Arrived, []);
                break;
        }
        return true;
    }
}
