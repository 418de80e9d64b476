using Dawnmere.Scripts.Chat;
using Dawnmere.Scripts.Dungeons;
using Dawnmere.Scripts.Maps;

namespace Dawnmere.Scripts.Teams;

/// <summary>The player's team, open invitations, and requests to the server about them.</summary>
internal static class TeamState
{
    public const int MaxMembers = 5;

    private const string DefeatedText = "{0}倒下了。";

    /// <summary>Colour of team mates' names, and of the links in the chat that answer an invitation.</summary>
    public const string TeamColour = "5AAC46";

    /// <summary>The member whom the leader has removed last.</summary>
    private static readonly PerRole<int> RemovedMember = new();

    /// <summary>Whether the connection was lost since the last team data. Members that went offline meanwhile are then not
    /// reported.</summary>
    private static readonly PerRole<bool> WasDisconnected = new();

    public static TeamData? Team => Global.Data.CurrentTeamData;

    public static int OwnID => Global.Data.roleData?.RoleID ?? 0;

    public static bool IsLeader => Team?.LeaderRoleID == OwnID;

    /// <summary>The chat message of each open question, and how many seconds the asker had to wait before he could ask again.</summary>
    private static readonly PerRole<Dictionary<TeamUIItem, (ChatEntry Message, int Waited)>> ChatQuestions = new();

    /// <summary>Players with a question from before a map change or reconnect. The server confirms the questions that are still
    /// open.</summary>
    private static readonly PerRole<HashSet<int>> UnconfirmedAskers = new();

    private static List<TeamUIItem> Questions => Super.GData.TeamUIItemQueue;

    /// <summary>The open question that is shown, or null. The oldest comes first, but players whose last question was declined or
    /// expired come last. The server reports when a question expires.</summary>
    public static TeamUIItem? FirstQuestion => Questions.FirstOrDefault();

    public static bool SendOnce(TeamCmds command, int argument = 0) => SendOnce(command, $"{argument}");

    /// <summary>Invites a player by name, wherever he is.</summary>
    public static void Invite(string name) => SendOnce(TeamCmds.InviteByName, name);

    /// <summary>Ignores the second click of a double click.</summary>
    private static bool SendOnce(TeamCmds command, string argument) => !UIPointer.isDoubleClick && Send(command, argument);

    private static bool Send(TeamCmds command, string argument) =>
        GameInstance.Game.Send(TCPGameServerCmds.CMD_SPR_TEAM, $"{OwnID}:{(int)command}:{argument}", inWorld: true);

    /// <summary>Whether the player has no team, or is its only member.</summary>
    public static bool IsAlone => Team is not { TeamRoles.Count: > 1 };

    public static bool HasOnlineMates => Team?.TeamRoles?.Exists(static member => member.OnlineState > 0 && member.RoleID != OwnID) == true;

    /// <summary>Whether the player may invite others. In a team only the leader can, while there is room.</summary>
    public static bool HasInviteRight => IsAlone || IsLeader && Team!.TeamRoles!.Count < MaxMembers;

    public static bool CanInvite(string name) =>
        HasInviteRight && Team?.TeamRoles?.Exists(member => name.Equals(member.RoleName, StringComparison.OrdinalIgnoreCase)) != true;

    /// <summary>The command that the server expects for this player: an invitation, or a request to join his team.</summary>
    public static TeamCmds InviteCommandFor(RoleData other) => other.TeamID > 0 && IsAlone ? TeamCmds.Join : TeamCmds.Invite;

    /// <summary>Whether a member is in another instance of the hero's dungeon, where they cannot meet.</summary>
    public static bool IsInOtherInstance(TeamMemberData member) =>
        Team?.TeamRoles?.Find(static other => other.RoleID == OwnID) is { FuBenSeqID: not 0 } self && self.MapCode == member.MapCode
            && self.FuBenSeqID != member.FuBenSeqID;

    /// <summary>Returns why a member in another instance of a dungeon cannot be reached. Only the team's own instance, which has a positive
    /// ID, can still be entered.</summary>
    public static string OtherInstanceText(TeamMemberData member) =>
        member.FuBenSeqID > 0 ? "{0}在自己的副本里战斗。先离开这个副本。" : "{0}在自己的副本里战斗。";

    /// <summary>Whether the member is on the hero's map and in the same instance.</summary>
    public static bool IsOnSameMap(TeamMemberData member) =>
        member.OnlineState > 0 && member.MapCode == Global.Data.roleData!.MapCode && !IsInOtherInstance(member);

    public static string DescribeLocation(TeamMemberData member)
    {
        if (member.OnlineState <= 0)
            return Global.GetLang("不在线");
        return Global.GetLang(IsInOtherInstance(member) ? "自己的副本" : ConfigSettings.GetMapNameByCode(member.MapCode));
    }

    /// <summary>The member's health from 0 to 1. Exact for members in sight; the others are updated once per second.</summary>
    public static double LifeShareOf(TeamMemberData member) => member.OnlineState <= 0 ? 0
        : ObjectsManager.FindSprite(member.RoleID) is { VLifeMax: > 0 } sprite ? sprite.VLife / sprite.VLifeMax
        : member.MaxLifeV > 0 ? (double)member.CurrentLifeV / member.MaxLifeV : 0;

    public static bool IsDead(TeamMemberData member) => member.OnlineState > 0 && LifeShareOf(member) <= 0;

    /// <summary>Selects a team mate as target, to heal or follow him. Returns false, and keeps the current target, if he is dead or too far
    /// away.</summary>
    public static bool TrySelect(int member)
    {
        if (Global.Data.GameScene is not { Leader: { } leader } scene || ObjectsManager.FindSprite(member) is not { VLife: > 0 } sprite
            || !IsTeamMate(sprite)
            || Global.GetTwoPointDistance(leader.Coordinate, sprite.Coordinate) > scene.selectRadius)
            return false;
        scene.SelectedSprite = sprite;
        return true;
    }

    /// <summary>Sends the hero after a team mate, who may keep moving. Returns false if there is no way.</summary>
    public static bool TryFollow(TeamMemberData member)
    {
        var (map, at) = LocationOf(member);
        if (!ConfigSettings.VerfyEnterMap(map, true) || Global.Data.GameScene is not { } scene)
            return false;
        scene.StartFollowTarget(member.RoleID, map, at.X, at.Y);
        return scene.FollowTargetRoleID == member.RoleID;
    }

    private static bool IsEntryBarred(int from, int to) => to != from && !ConfigSettings.VerfyEnterMap(to, true);

    /// <summary>Updates the route while the hero follows a team mate. Ends it when the team mate stands still beside him. The hero never
    /// enters or leaves a dungeon automatically.</summary>
    public static void UpdateFollowing()
    {
        if (Global.Data is not
            {
                PlayGame: true, WaitingForMapChange: false, GameScene: { Leader: { } leader } scene,
                AutoTravel: var autoTravel
            })
            return;
        if (autoTravel is not { Goal: { } goal, Pause: TravelPause.None, ArrivalAction: { IsFollowing: true, TargetID: var id } })
            return;
        // A member who has lost the connection returns to the same place, so keep following him.
        if (Team?.TeamRoles?.Find(member => member.RoleID == id) is not { OnlineState: >= 0 } target || IsInOtherInstance(target)
            || LocationOf(target) is var (map, position) && IsEntryBarred(goal.MapID, map))
        {
            scene.CancelAutoFindRoad(true);
            return;
        }
        if (map != goal.MapID && goal.MapID == scene.MapCode && DungeonStatePart.Current != null)
        {
            scene.CancelAutoFindRoad(true);
            Notify("{0}离开了副本。想跟去，就也离开副本。", target);
        }
        // Lead the hero to the gate of the dungeon that the team mate has entered, unless he is still in it himself and was about to leave.
        else if (map != goal.MapID && map != scene.MapCode && ConfigFuBen.GetFuBenVOByMapCode(map) is { } dungeon)
        {
            if (MapPlace.WalkToDungeonGate(dungeon)) Notify("{0}进了副本。想跟去，就穿过副本的门。", target);
        }
        else if (map != goal.MapID || map == scene.MapCode
            && !Global.CompareTowPointByGridXY(position, new Point(scene.FollowTargetX, scene.FollowTargetY)))
        {
            scene.ReStartFollowTarget(id, map, position.X, position.Y);
            // Some gates are only open for the other player.
            if (scene.FollowTargetRoleID != id) Notify("去不了那里。");
        }
        else if (!StoryBoard.ContainStoryBoard(leader.RoleID))
        {
            // The hero was stopped on the way, or the server has not registered him at the gate yet.
            if (map != scene.MapCode || !scene.StandsBeside(position)) autoTravel.RestartLeg();
            // If the team mate has just left this place, his new position arrives in a moment.
            else if (ObjectsManager.FindSprite(id) is { Action: not (GActions.Walk or GActions.Run) }) scene.CancelAutoFindRoad(false);
        }
    }

    /// <summary>The exact position if the member is in sight, else the one from the team data.</summary>
    private static (int Map, Point Position) LocationOf(TeamMemberData member) =>
        ObjectsManager.FindSprite(member.RoleID) is { } sprite
            ? (Global.Data.GameScene!.MapCode, sprite.Coordinate) : (member.MapCode, new Point(member.PosX, member.PosY));

    public static string InviteCaptionOf(TeamCmds command) => Global.GetLang(command == TeamCmds.Join ? "申请加入" : "邀请组队");

    /// <summary>Answers a question once, however often the player clicks. The second click of a double click also counts here, because the
    /// prompt ignores a first one that comes too early.</summary>
    public static void Answer(int asker, bool accepts)
    {
        // Keep the question if the answer cannot be sent, for example during a map change.
        if (Questions.Exists(question => question.OtherRoleID == asker) && Send(accepts ? TeamCmds.Accept : TeamCmds.Decline, $"{asker}"))
            RemoveQuestion(asker);
    }

    /// <summary>Removes a question that is answered or has expired, and the links in its chat message. No further message is added, so that
    /// repeated invitations cannot fill the chat.</summary>
    private static void RemoveQuestion(int asker)
    {
        if (Questions.Find(one => one.OtherRoleID == asker) is not { } question)
            return;
        Questions.Remove(question);
        if (ChatQuestions.Value.Remove(question, out var asked)) ChatLog.Refresh(asked.Message);
    }

    public static void OnReconnected() => WasDisconnected.Value = true;

    /// <summary>Called when the hero enters the world or a map. Questions may have expired meanwhile, so the server has to confirm
    /// them.</summary>
    public static void OnMapEntered()
    {
        UnconfirmedAskers.Value.UnionWith(Questions.Select(static question => question.OtherRoleID));
        SetTeam(Team);
    }

    /// <summary>Returns the text of a team invitation or of a request to join, as the player reads it.</summary>
    public static string QuestionText(TeamUIItem question, string name) =>
        string.Format(Global.GetLang(question.TeamCmd == (int)TeamCmds.Invite ? "{0}（{1}级）邀请你组队" : "{0}（{1}级）想加入队伍"), name, question.Level);

    /// <summary>Handles a team event of the server, such as an invitation, a request to join or a refusal.</summary>
    /// <param name="seconds">For a refusal: seconds until the player can ask again. For an invitation or a request: how many seconds the
    /// other player had to wait before he could ask again.</param>
    public static void OnTeamEvent(TeamUIItem teamEvent, int seconds)
    {
        switch ((TeamCmds)teamEvent.TeamCmd)
        {
            case TeamCmds.InviteDelivered:
                Super.HintMainText(string.Format(Global.GetLang("你问了{0}。"), TextSanitizer.ForLabel(teamEvent.OtherRoleName)));
                return;
            case TeamCmds.InviteClosed:
                RemoveQuestion(teamEvent.OtherRoleID);
                return;
            case TeamCmds.Decline or TeamCmds.InviteExpired:
                Notify(teamEvent.TeamCmd == (int)TeamCmds.Decline
                    ? "{0}拒绝了。{1}秒后可以再问。" : "{0}没有回答。{1}秒后可以再问。", teamEvent.OtherRoleName, seconds);
                return;
            case TeamCmds.Remove:
                RemovedMember.Value = teamEvent.OtherRoleID;
                return;
        }
        if (UnconfirmedAskers.Value.Remove(teamEvent.OtherRoleID))
            return;
        if (Global.Data.SysSetting is { RefuseTeamRequest: true })
        {
            SendOnce(TeamCmds.Decline, teamEvent.OtherRoleID);
            return;
        }
        AddQuestion(teamEvent, seconds);
    }

    /// <summary>Adds a question to the prompt and the chat.</summary>
    /// <param name="waited">How many seconds the asker had to wait for it.</param>
    private static void AddQuestion(TeamUIItem question, int waited)
    {
        var index = Questions.FindIndex(other => ChatQuestions.Value.TryGetValue(other, out var asked) && asked.Waited > waited);
        Questions.Insert(index < 0 ? Questions.Count : index, question);
        ChatQuestions.Value[question] = (ChatLog.AddSystemMessage(Describe), waited);
        KyAudioManager.Instance.PlaySound("ui_open");

        string Describe()
        {
            var text = QuestionText(question, TextSanitizer.ForMarkup(question.OtherRoleName));
            return Questions.Contains(question) ? $"{text}　{Link("答应", "Accept")}　{Link("不了", "Refuse")}" : text;
        }

        string Link(string caption, string answer) =>
            $"<a href='{answer}_{question.OtherRoleID}' id='Team'><font color=#{TeamColour}>[{Global.GetLang(caption)}]</font></a>";
    }

    /// <summary>Handles new team data: changed members, or a new state of one of them.</summary>
    public static void OnTeamData(TeamData data)
    {
        foreach (var asker in UnconfirmedAskers.Value) RemoveQuestion(asker);
        UnconfirmedAskers.Value.Clear();
        var before = Team;
        var team = data.TeamID > 0 ? data : null;
        var wasDisconnected = WasDisconnected.Value;
        WasDisconnected.Value = false;
        var knownInOtherInstances = MembersInOtherInstances();
        SetTeam(team);
        foreach (var member in MembersInOtherInstances())
            if (!knownInOtherInstances.Exists(known => known.RoleID == member.RoleID)) Notify(OtherInstanceText(member), member);
        var role = Global.Data.roleData!;
        role.TeamID = data.TeamID;
        role.TeamLeaderRoleID = data.LeaderRoleID;
        if (HasSameMembers(before, team))
            return;
        ReportChanges(before?.TeamID == team?.TeamID || team == null ? before : null, team, wasDisconnected);
        RemovedMember.Value = 0;
        RefreshNameColours();
    }

    /// <summary>Updates the name colours and team icons of other players after a change of the team.</summary>
    public static void RefreshNameColours()
    {
        if (Global.Data.GameScene is not { } scene)
            return;
        scene.UpdateOthersTeamLabel();
        foreach (var id in Global.Data.OtherRoles.Keys) scene.RefreshNameColor(id, 0);
    }

    /// <summary>Checks the team icon above the sprite, which is fast enough for every frame.</summary>
    public static bool IsTeamMate(GSprite sprite) => sprite.SpriteType == GSpriteTypes.Other && sprite.TeamIcon != FlagsTypes.TeamNone;

    /// <summary>Sets the team, and links the handler for the name colours of its members while there is a team.</summary>
    private static void SetTeam(TeamData? team)
    {
        TunnelManager.Instance.Unlink(TunnelDefine.SpriteUpdateNameColor, ColourOf);
        if (team != null) TunnelManager.Instance.Link(TunnelDefine.SpriteUpdateNameColor, ColourOf);
        Global.Data.CurrentTeamData = team;
    }

    private static TunnelData? ColourOf(TunnelData? asked) =>
        asked?.GetData<GSprite>(2) is { SpriteType: GSpriteTypes.Other } sprite && sprite.IsTeammate
            ? TunnelData.Make(true, TeamColour) : null;

    private static List<TeamMemberData> MembersInOtherInstances() =>
        Team?.TeamRoles?.FindAll(static member => member.OnlineState > 0 && IsInOtherInstance(member)) ?? [];

    private static bool HasSameMembers(TeamData? before, TeamData? now) => before?.LeaderRoleID == now?.LeaderRoleID
        && (before?.TeamRoles ?? []).Select(static member => (member.RoleID, member.OnlineState, IsDeadOnServer(member)))
            .SequenceEqual((now?.TeamRoles ?? []).Select(static member => (member.RoleID, member.OnlineState, IsDeadOnServer(member))));

    private static string LeaveTextFor(TeamMemberData member) => member.OnlineState < 0 ? "{0}退出了游戏。" : "{0}断线了。";

    /// <summary>Whether the member is dead according to the last team data.</summary>
    private static bool IsDeadOnServer(TeamMemberData member) => member is { MaxLifeV: > 0, CurrentLifeV: <= 0 };

    private static void ReportChanges(TeamData? before, TeamData? now, bool wasDisconnected)
    {
        if (now == null)
        {
            Notify(RemovedMember.Value == OwnID
                ? "你现在独自行动：{0}让你离开了队伍。" : "你不在队伍里了。", before?.TeamRoles?.Find(member => member.RoleID == before.LeaderRoleID));
            return;
        }
        var old = before?.TeamRoles ?? [];
        var members = now.TeamRoles ?? [];
        // A new team without members, or an old one that all others have left.
        if (before == null && members.Count < 2)
            return;
        if (before == null)
            Notify(now.LeaderRoleID == OwnID ? "你带着一支队伍。" : "你加入了{0}的队伍。", members.Find(member => member.RoleID == now.LeaderRoleID));
        else if (before.LeaderRoleID != now.LeaderRoleID)
            Notify(now.LeaderRoleID == OwnID ? "现在由你带队。" : "现在由{0}带队。", members.Find(member => member.RoleID == now.LeaderRoleID));
        foreach (var member in members)
        {
            var known = old.Find(other => other.RoleID == member.RoleID);
            if (known == null && before != null) Notify("{0}加入了队伍。", member);
            // Do not report the player's own state: after a short disconnection the server also sends it to him.
            if (known == null || member.RoleID == OwnID)
                continue;
            // A member can die in the same update in which he loses the connection.
            if (IsDeadOnServer(member) && !IsDeadOnServer(known)) Notify(DefeatedText, member);
            if (member.OnlineState == known.OnlineState)
                continue;
            if (member.OnlineState > 0) Notify("{0}回来了。", member);
            // Do not report a lost connection for a member who had logged out. After a restart the server no longer knows the difference.
            else if (known.OnlineState >= 0 && !wasDisconnected) Notify(LeaveTextFor(member), member);
        }
        foreach (var member in old)
            if (!members.Exists(other => other.RoleID == member.RoleID))
                Notify(member.RoleID == RemovedMember.Value ? "{0}不得不离开队伍。" : "{0}离开了队伍。", member);
    }

    private static void Notify(string text, TeamMemberData? about = null) => Notify(text, about?.RoleName);

    private static void Notify(string text, string? name, int seconds = 0)
    {
        Super.HintMainText(string.Format(Global.GetLang(text), TextSanitizer.ForLabel(name), seconds));
        ChatLog.AddSystemMessage(() => string.Format(Global.GetLang(text), TextSanitizer.ForMarkup(name), seconds));
    }
}
