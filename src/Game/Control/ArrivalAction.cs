namespace Dawnmere.Game;

/// <summary>What the leader does at the end of a walk or route, for example talk to an NPC. A new walk or route replaces the
/// action.</summary>
/// <param name="TargetID">Depends on the action: an NPC, a player, a kind of monster, or loot.</param>
/// <param name="Quest">The quest for which the leader talks to the NPC.</param>
/// <param name="Command">A panel's command that runs on arrival.</param>
public sealed record ArrivalAction(ExtActionTypes Action, int TargetID = 0, int Quest = 0, string Command = "")
{
    /// <summary>Ranges for talking and for other interactions, in cm.</summary>
    public const int TalkRange = 450, InteractionRange = 300;

    /// <summary>In cm. Gathering starts only this close, otherwise the leader would bend over bare ground.</summary>
    private const int GatherRange = 150;

    private const int ArrivedEvent = 1000173;

    public static ArrivalAction None { get; } = new(ExtActionTypes.EXTACTION_NONE);

    /// <summary>Stops in the ring of a gate instead of entering it.</summary>
    public static ArrivalAction StopAtGate { get; } = None with { StopsAtGate = true };

    /// <summary>Returns how the leader deals with an NPC: by gathering if it is an object such as a lamp, else by talking.</summary>
    public static ArrivalAction TalkTo(int npcID, int quest = 0) =>
        new(ConfigNPCs.GetNPCVOByID(npcID) is { IsGatherNPC: true } or { IsZhuoZiCaiJiNPC: true }
            ? ExtActionTypes.EXTACTION_CAIJI : ExtActionTypes.EXTACTION_NPCDLG, npcID, quest);

    /// <summary>Returns the action for a click on a sprite; <see cref="None"/> if the click only selects or attacks it.</summary>
    public static ArrivalAction For(GSprite sprite) => sprite switch
    {
        { SpriteType: GSpriteTypes.NPC } => TalkTo(sprite.RoleID - GScene.FirstNpcID),
        { SpriteType: GSpriteTypes.Monster, MonsterType: MonsterTypes.CaiJi or MonsterTypes.CaiJiByTime } =>
            new(ExtActionTypes.EXTACTION_CAIJI, sprite.RoleID - GScene.FirstNpcID),
        { SpriteType: GSpriteTypes.FakeRole, FakeRoleType: FakeRoleTypes.DiaoXiang or FakeRoleTypes.DiaoXiang2 or FakeRoleTypes.MuBei } =>
            new(ExtActionTypes.EXTACTION_NPCDLG, sprite.ExtensionID),
        _ => None,
    };

    /// <summary>Whether using this sprite does nothing: no quest needs the plant or lamp, other players have won the loot of the body, or
    /// the grave has no text. Clicks ignore it and hit the ground behind it.</summary>
    public static bool HasNoEffect(GSprite sprite) => sprite switch
    {
        { SpriteType: GSpriteTypes.Monster, MonsterType: MonsterTypes.CaiJi } => !Global.IsQuestTarget(sprite.ExtensionID),
        { SpriteType: GSpriteTypes.NPC } =>
            ConfigNPCs.GetNPCVOByID(sprite.ExtensionID) is { IsGatherNPC: true, IsZhuoZiCaiJiNPC: false }
                && !Global.IsQuestTarget(sprite.ExtensionID),
        { SpriteType: GSpriteTypes.FakeRole, FakeRoleType: FakeRoleTypes.DeadBody } => sprite.LParam1 > 0,
        { SpriteType: GSpriteTypes.FakeRole, FakeRoleType: FakeRoleTypes.MuBei } =>
            ConfigNPCs.GetNPCVOByID(sprite.ExtensionID) is { Talk: "" },
        _ => false,
    };

    /// <summary>Range in cm in which the action starts at once. From farther away the leader walks there first.</summary>
    public int Range => Action switch
    {
        ExtActionTypes.EXTACTION_NPCDLG => TalkRange,
        ExtActionTypes.EXTACTION_GETGOODSPACK => GroundLoot.PickUpRange,
        ExtActionTypes.EXTACTION_CAIJI => GatherRange,
        _ => InteractionRange,
    };

    /// <summary>Whether the leader follows another player. The route continues while that player moves.</summary>
    public bool IsFollowing => Action == ExtActionTypes.EXACTION_FOLLOW;

    /// <summary>Whether the route ends in the ring of a gate without entering it. False once a copy of this action gets another
    /// <see cref="Action"/>.</summary>
    public bool StopsAtGate { get => field && Action == ExtActionTypes.EXTACTION_NONE; private init; }

    /// <summary>Whether the route ends next to a player or NPC, never inside it.</summary>
    public bool StopsBesideSprite => IsFollowing || Action == ExtActionTypes.EXTACTION_NPCDLG;

    /// <summary>Whether the route leads to a boss or elite. No auto-fight starts there, because it does not dodge.</summary>
    public bool LeadsToBoss => Action == ExtActionTypes.EXTACTION_KILLMONSTER
        && ConfigMonsters.GetMonsterXmlNodeByID(TargetID) is { } row && ((MonsterTypes)row.MonsterType).IsEliteOrBoss();

    /// <summary>Whether the leader gathers a plant or uses an object such as a lamp. He stops in front of it.</summary>
    public bool IsGathering => Action == ExtActionTypes.EXTACTION_CAIJI;

    /// <summary>Whether the action starts as soon as it is possible on the last map, like a talk in range. Other actions wait for the end
    /// of the route.</summary>
    public bool StartsInRange =>
        Action is ExtActionTypes.EXTACTION_NPCDLG or ExtActionTypes.EXACTION_TARGETUI or ExtActionTypes.EXACTION_MapAutoFight;

    /// <summary>Runs the action. Returns false if it is not possible, for example because the leader is too far away.</summary>
    public bool TryRun(GScene scene)
    {
        var data = Global.Data;
        switch (Action)
        {
            case ExtActionTypes.EXTACTION_NPCDLG:
                return scene.TryTalk(this);
            case ExtActionTypes.EXTACTION_KILLMONSTER when scene.AttackingSprite == null:
                if (ObjectsManager.GetGSpriteByMinDistance(TargetID) is { } enemy) scene.Targets.SetTarget(enemy);
                if (!LeadsToBoss) scene.StartAutoFight(TargetID, false);
                break;
            case ExtActionTypes.EXTACTION_ATTACKENEMY or ExtActionTypes.EXACTION_MapAutoFight:
                scene.StartAutoFight(-1, false);
                break;
            case ExtActionTypes.EXTACTION_AUTOFIGHTPACKUP:
                scene.EnablePickUp = false;
                data.StandBegainTick = Global.GetCorrectLocalTime();
                break;
            case ExtActionTypes.EXTACTION_GETGOODSPACK:
                // Counts as done if the loot is gone or the bag has filled up on the way. Otherwise the player would be told that there is
                // no path.
                return scene.Leader is { } leader && scene.Goods.PickUpInReach(leader, Looter.Player)
                    || scene.Goods.Find(TargetID) is not { } pack || !GroundLoot.HasRoom(pack);
            case ExtActionTypes.EXTACTION_CAIJI when ObjectsManager.FindSprite(GScene.FirstNpcID + TargetID) is { } target:
                scene.NotifyClicked(target);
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
                UIEventCenter.Instance.Execute(ArrivedEvent, []);
                break;
        }
        return true;
    }
}
