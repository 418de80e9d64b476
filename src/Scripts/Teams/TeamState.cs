using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Dungeons;
using Dawnmere.Scripts.Maps;

namespace Dawnmere.Scripts.Teams;

/// <summary>Who goes with the hero, who wants to, and what the player can wish of others.</summary>
internal static class TeamState
{
    public const int MaxMembers = 5;

    /// <summary>Why somebody is not to be met in the place where he is.</summary>
    public const string OtherInstanceText = "{0}在自己的副本里战斗。";

    private const string DefeatedText = "{0}倒下了。";

    /// <summary>Of team mates, in names and on maps.</summary>
    public const string TeamColour = "5AAC46";

    /// <summary>Whom the leader has sent away last.</summary>
    private static readonly PerRole<int> RemovedMember = new();

    /// <summary>His own line was lost: of the others he has not heard since, and in a world that is opened again they are still on their way.</summary>
    private static readonly PerRole<bool> WasDisconnected = new();

    public static TeamData? Team => Global.Data.CurrentTeamData;

    public static int OwnID => Global.Data.roleData?.RoleID ?? 0;

    public static bool IsLeader => Team?.LeaderRoleID == OwnID;

    /// <summary>Where the questions stand in the chat, and how long each asker had to wait before he could ask again.</summary>
    private static readonly PerRole<Dictionary<TeamUIItem, (ChatEntry Line, int Waited)>> ChatQuestions = new();

    /// <summary>Who had asked before the hero came here. The server names those again who still wait.</summary>
    private static readonly PerRole<HashSet<int>> UnconfirmedAskers = new();

    private static List<TeamUIItem> Questions => Super.GData.TeamUIItemQueue;

    /// <summary>What waits longest for an answer; whoever has asked in vain before comes behind all others. The server says when it is too late.</summary>
    public static TeamUIItem? FirstQuestion => Questions.FirstOrDefault();

    public static bool SendOnce(TeamCmds wish, int about = 0) => SendOnce(wish, $"{about}");

    /// <summary>Asks somebody to go together, wherever he is.</summary>
    public static void Invite(string name) => SendOnce(TeamCmds.Ask, name);

    /// <summary>A double click wishes it once.</summary>
    private static bool SendOnce(TeamCmds wish, string about) => !UIPointer.isDoubleClick && Send(wish, about);

    private static bool Send(TeamCmds wish, string about) => GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_TEAM, $"{OwnID}:{(int)wish}:{about}", inWorld: true);

    /// <summary>He has no team, or his friends have left it.</summary>
    public static bool IsAlone => Team is not { TeamRoles.Count: > 1 };

    /// <summary>Whether the player may ask anybody at all: in a team only its leader does.</summary>
    public static bool HasInviteRight => IsAlone || IsLeader && Team!.TeamRoles!.Count < MaxMembers;

    public static bool CanInvite(string name) => HasInviteRight && Team?.TeamRoles?.Exists(member => name.Equals(member.RoleName, StringComparison.OrdinalIgnoreCase)) != true;

    /// <summary>What the server makes of it when the player asks another one: to come along, or to be taken along.</summary>
    public static TeamCmds InviteCommandFor(RoleData other) => other.TeamID > 0 && IsAlone ? TeamCmds.Join : TeamCmds.Invite;

    /// <summary>A dungeon is open several times at once: who is in another one of the same name is not to be met there.</summary>
    public static bool IsInOtherInstance(TeamMemberData member) =>
        Team?.TeamRoles?.Find(static one => one.RoleID == OwnID) is { FuBenSeqID: not 0 } self && self.MapCode == member.MapCode && self.FuBenSeqID != member.FuBenSeqID;

    /// <summary>On the hero's way, not only on a map of the same name.</summary>
    public static bool IsOnSameMap(TeamMemberData member) => member.OnlineState > 0 && member.MapCode == Global.Data.roleData!.MapCode && !IsInOtherInstance(member);

    public static string DescribeLocation(TeamMemberData member) =>
        Global.GetLang(member.OnlineState <= 0 ? "不在线" : IsInOtherInstance(member) ? "自己的副本" : ConfigSettings.GetMapNameByCode(member.MapCode));

    /// <summary>From 0 to 1. Of whom one sees, each blow is known at once; of the others the server tells once a second.</summary>
    public static double LifeShareOf(TeamMemberData member) => member.OnlineState <= 0 ? 0
        : ObjectsManager.FindSprite(member.RoleID) is { VLifeMax: > 0 } seen ? seen.VLife / seen.VLifeMax
        : member.MaxLifeV > 0 ? (double)member.CurrentLifeV / member.MaxLifeV : 0;

    public static bool IsDead(TeamMemberData member) => member.OnlineState > 0 && LifeShareOf(member) <= 0;

    /// <summary>Chooses a friend on the map, to be healed or followed.</summary>
    /// <returns>Whether he stands in sight: others are known far beyond the picture. If not, whom the player has chosen before stays chosen.</returns>
    public static bool TrySelect(int member)
    {
        if (Global.Data.GameScene is not { Leader: { } leader } scene || ObjectsManager.FindSprite(member) is not { VLife: > 0 } sprite || !IsTeamMate(sprite)
            || Global.GetTwoPointDistance(leader.Coordinate, sprite.Coordinate) > scene.selectRadius)
            return false;
        scene.SelectedSprite = sprite;
        return true;
    }

    /// <summary>Leads the hero to a friend, wherever that one goes meanwhile. False when he cannot set out.</summary>
    public static bool TryFollow(TeamMemberData friend)
    {
        var (map, at) = LocationOf(friend);
        if (!ConfigSettings.VerfyEnterMap(map, true) || Global.Data.GameScene is not { } scene)
            return false;
        scene.StartFollowTarget(friend.RoleID, map, at.X, at.Y);
        return scene.FollowTargetRoleID == friend.RoleID;
    }

    private static bool IsEntryBarred(int from, int to) => to != from && !ConfigSettings.VerfyEnterMap(to, true);

    /// <summary>The way to a friend follows him, and ends where he stands. Nobody is led into a dungeon, or out of one, who has not asked for it.</summary>
    public static void UpdateFollowing()
    {
        if (Global.Data is not { PlayGame: true, WaitingForMapChange: false, GameScene: { Leader: { } leader } scene, AutoTravel: var journey })
            return;
        if (journey is not { Goal: { } goal, Pause: TravelPause.None, ArrivalAction: { IsFollowing: true, TargetID: var id } })
            return;
        // Whose line is lost comes back to where he was.
        if (Team?.TeamRoles?.Find(member => member.RoleID == id) is not { OnlineState: >= 0 } friend || IsInOtherInstance(friend)
            || LocationOf(friend) is var (map, at) && IsEntryBarred(goal.MapID, map))
        {
            scene.CancelAutoFindRoad(true);
            return;
        }
        if (map != goal.MapID && goal.MapID == scene.MapCode && DungeonStatePart.Current != null)
        {
            scene.CancelAutoFindRoad(true);
            Notify("{0}离开了副本。想跟去，就也离开副本。", friend);
        }
        // He may also come in to her who was on her way out to him.
        else if (map != goal.MapID && map != scene.MapCode && ConfigFuBen.GetFuBenVOByMapCode(map) is { } dungeon)
        {
            if (MapPlace.WalkToDungeonGate(dungeon)) Notify("{0}进了副本。想跟去，就穿过副本的门。", friend);
        }
        else if (map != goal.MapID || map == scene.MapCode && !Global.CompareTowPointByGridXY(at, new Point(scene.FollowTargetX, scene.FollowTargetY)))
        {
            scene.ReStartFollowTarget(id, map, at.X, at.Y);
            // Some gates are there only for his friend.
            if (scene.FollowTargetRoleID != id) Notify("去不了那里。");
        }
        else if (!StoryBoard.ContainStoryBoard(leader.RoleID))
        {
            // Something has stopped him on the way, or the server has not seen him at the gate yet.
            if (map != scene.MapCode || !scene.StandsBeside(at)) journey.RestartLeg();
            // Whoever has just gone from there is heard of in a moment.
            else if (ObjectsManager.FindSprite(id) is { Action: not (GActions.Walk or GActions.Run) }) scene.CancelAutoFindRoad(false);
        }
    }

    /// <summary>Whom one sees is known more exactly than the team is told.</summary>
    private static (int Map, Point At) LocationOf(TeamMemberData member) =>
        ObjectsManager.FindSprite(member.RoleID) is { } seen ? (Global.Data.GameScene!.MapCode, seen.Coordinate) : (member.MapCode, new Point(member.PosX, member.PosY));

    public static string InviteCaptionOf(TeamCmds wish) => Global.GetLang(wish == TeamCmds.Join ? "申请加入" : "邀请组队");

    /// <summary>Once, however often he says it. The first click of two may have come before he had read the question: then the second one is his answer.</summary>
    public static void Answer(int asker, bool accepts)
    {
        // On the way to another map nobody would hear it.
        if (Questions.Exists(one => one.OtherRoleID == asker) && Send(accepts ? TeamCmds.Accept : TeamCmds.Refuse, $"{asker}")) RemoveQuestion(asker);
    }

    /// <summary>Nobody waits for this answer any more: the line in the chat loses its links. No other line says so, else a few who pester the player would fill the chat.</summary>
    private static void RemoveQuestion(int asker)
    {
        if (Questions.Find(one => one.OtherRoleID == asker) is not { } question)
            return;
        Questions.Remove(question);
        if (ChatQuestions.Value.Remove(question, out var asked)) ChatLog.Refresh(asked.Line);
    }

    public static void OnReconnected() => WasDisconnected.Value = true;

    /// <summary>The hero has come into the world, maybe another one, or to another map. What has happened to his questions meanwhile he has not heard.</summary>
    public static void OnMapEntered()
    {
        UnconfirmedAskers.Value.UnionWith(Questions.Select(static question => question.OtherRoleID));
        SetTeam(Team);
    }

    /// <summary>What somebody wants to know, in words.</summary>
    public static string QuestionText(TeamUIItem question, string name) =>
        string.Format(Global.GetLang(question.TeamCmd == (int)TeamCmds.Invite ? "{0}（{1}级）邀请你组队" : "{0}（{1}级）想加入队伍"), name, question.Level);

    /// <summary>Somebody asks, was asked, does not want to, waits no longer or was sent away.</summary>
    /// <param name="rest">For how many seconds he who does not want to, or does not answer, cannot be asked again. With a question: how long the asker had to wait for it.</param>
    public static void OnTeamEvent(TeamUIItem news, int rest)
    {
        switch ((TeamCmds)news.TeamCmd)
        {
            case TeamCmds.Asked:
                Super.HintMainText(string.Format(Global.GetLang("你问了{0}。"), TextSanitizer.ForLabel(news.OtherRoleName)));
                return;
            case TeamCmds.Over:
                RemoveQuestion(news.OtherRoleID);
                return;
            case TeamCmds.Refuse or TeamCmds.Unanswered:
                Notify(news.TeamCmd == (int)TeamCmds.Refuse ? "{0}拒绝了。{1}秒后可以再问。" : "{0}没有回答。{1}秒后可以再问。", news.OtherRoleName, rest);
                return;
            case TeamCmds.Remove:
                RemovedMember.Value = news.OtherRoleID;
                return;
        }
        if (UnconfirmedAskers.Value.Remove(news.OtherRoleID))
            return;
        if (Global.Data.SysSetting is { RefuseTeamRequest: true })
        {
            SendOnce(TeamCmds.Refuse, news.OtherRoleID);
            return;
        }
        var place = Questions.FindIndex(other => ChatQuestions.Value.TryGetValue(other, out var asked) && asked.Waited > rest);
        Questions.Insert(place < 0 ? Questions.Count : place, news);
        ChatQuestions.Value[news] =
            (ChatLog.AddSystemMessage(() => QuestionText(news, TextSanitizer.ForMarkup(news.OtherRoleName)) + (Questions.Contains(news) ? $"　{Link("答应", true)}　{Link("不了", false)}" : "")), rest);
        KyAudioManager.Instance.PlaySound("ui_open");

        string Link(string word, bool accepts) =>
            $"<a href='{(accepts ? "Accept" : "Refuse")}_{news.OtherRoleID}' id='Team'><font color=#{TeamColour}>[{Global.GetLang(word)}]</font></a>";
    }

    /// <summary>The team is another one now, or its members fare otherwise.</summary>
    public static void OnTeamData(TeamData news)
    {
        foreach (var asker in UnconfirmedAskers.Value) RemoveQuestion(asker);
        UnconfirmedAskers.Value.Clear();
        var before = Team;
        var now = news.TeamID > 0 ? news : null;
        var wasAway = WasDisconnected.Value;
        WasDisconnected.Value = false;
        var wasApart = MembersInOtherInstances();
        SetTeam(now);
        foreach (var member in MembersInOtherInstances())
            if (!wasApart.Exists(known => known.RoleID == member.RoleID)) Notify(OtherInstanceText, member);
        var role = Global.Data.roleData!;
        role.TeamID = news.TeamID;
        role.TeamLeaderRoleID = news.LeaderRoleID;
        if (HasSameMembers(before, now))
            return;
        ReportChanges(before?.TeamID == now?.TeamID || now == null ? before : null, now, wasAway);
        RemovedMember.Value = 0;
        RefreshNameColours();
    }

    /// <summary>Names and signs over heads tell who belongs to the team.</summary>
    public static void RefreshNameColours()
    {
        if (Global.Data.GameScene is not { } scene)
            return;
        scene.UpdateOthersTeamLabel();
        foreach (var id in Global.Data.OtherRoles.Keys) scene.RefreshNameColor(id, 0);
    }

    /// <summary>By the sign over his head, which is cheap to look at in every frame.</summary>
    public static bool IsTeamMate(GSprite sprite) => sprite.SpriteType == GSpriteTypes.Other && sprite.TeamIcon != FlagsTypes.TeamNone;

    /// <summary>Nobody fights other players, so names tell who goes together. The game asks for a colour in every frame, which is only worth it in a team.</summary>
    private static void SetTeam(TeamData? team)
    {
        TunnelManager.Instance.Unlink(TunnelDefine.SpriteUpdateNameColor, ColourOf);
        if (team != null) TunnelManager.Instance.Link(TunnelDefine.SpriteUpdateNameColor, ColourOf);
        Global.Data.CurrentTeamData = team;
    }

    private static TunnelData? ColourOf(TunnelData? asked) =>
        asked?.GetData<GSprite>(2) is { SpriteType: GSpriteTypes.Other } sprite && sprite.IsTeammate ? TunnelData.Make(true, TeamColour) : null;

    private static List<TeamMemberData> MembersInOtherInstances() => Team?.TeamRoles?.FindAll(static member => member.OnlineState > 0 && IsInOtherInstance(member)) ?? [];

    private static bool HasSameMembers(TeamData? one, TeamData? other) => one?.LeaderRoleID == other?.LeaderRoleID
        && (one?.TeamRoles ?? []).Select(static member => (member.RoleID, member.OnlineState, IsDeadOnServer(member)))
            .SequenceEqual((other?.TeamRoles ?? []).Select(static member => (member.RoleID, member.OnlineState, IsDeadOnServer(member))));

    private static string LeaveTextFor(TeamMemberData member) => member.OnlineState < 0 ? "{0}退出了游戏。" : "{0}断线了。";

    /// <summary>As the server has told it.</summary>
    private static bool IsDeadOnServer(TeamMemberData member) => member is { MaxLifeV: > 0, CurrentLifeV: <= 0 };

    private static void ReportChanges(TeamData? before, TeamData? now, bool wasAway)
    {
        if (now == null)
        {
            Notify(RemovedMember.Value == OwnID ? "你现在独自行动：{0}让你离开了队伍。" : "你不在队伍里了。", before?.TeamRoles?.Find(member => member.RoleID == before.LeaderRoleID));
            return;
        }
        var old = before?.TeamRoles ?? [];
        var members = now.TeamRoles ?? [];
        // There is nobody yet whom he leads, or he comes back and they have left.
        if (before == null && members.Count < 2)
            return;
        if (before == null) Notify(now.LeaderRoleID == OwnID ? "你带着一支队伍。" : "你加入了{0}的队伍。", members.Find(member => member.RoleID == now.LeaderRoleID));
        else if (before.LeaderRoleID != now.LeaderRoleID) Notify(now.LeaderRoleID == OwnID ? "现在由你带队。" : "现在由{0}带队。", members.Find(member => member.RoleID == now.LeaderRoleID));
        foreach (var member in members)
        {
            var known = old.Find(other => other.RoleID == member.RoleID);
            if (known == null && before != null) Notify("{0}加入了队伍。", member);
            // Nobody reads about himself: a line that only hung brings it to him, too.
            if (known == null || member.RoleID == OwnID)
                continue;
            // He may fall just as his line is lost.
            if (IsDeadOnServer(member) && !IsDeadOnServer(known)) Notify(DefeatedText, member);
            if (member.OnlineState == known.OnlineState)
                continue;
            if (member.OnlineState > 0) Notify("{0}回来了。", member);
            // Who had quit loses no line: a world that is opened again knows only that he is away.
            else if (known.OnlineState >= 0 && !wasAway) Notify(LeaveTextFor(member), member);
        }
        foreach (var member in old)
            if (!members.Exists(other => other.RoleID == member.RoleID)) Notify(member.RoleID == RemovedMember.Value ? "{0}不得不离开队伍。" : "{0}离开了队伍。", member);
    }

    private static void Notify(string text, TeamMemberData? about = null) => Notify(text, about?.RoleName);

    private static void Notify(string text, string? name, int seconds = 0)
    {
        Super.HintMainText(string.Format(Global.GetLang(text), TextSanitizer.ForLabel(name), seconds));
        ChatLog.AddSystemMessage(() => string.Format(Global.GetLang(text), TextSanitizer.ForMarkup(name), seconds));
    }
}
