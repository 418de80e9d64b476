namespace Dawnmere.Play.Gallery;

/// <summary>The window of the team, and somebody who asks. "team alone" shows a hero without one, "team full" one that he does not lead; with "home" there
/// are only their portraits.</summary>
public sealed class TeamScene : GameWindowScene
{
    private const int Other = 7, AnHour = 3_600_000; // his question stays, however slowly the picture is drawn

    public override string Name => "team";

    public override void TryOut()
    {
        var rows = UIManager.Instance.GetIPanelByUIDefine(UIDefine.eTeamPart)!.GetObj()!.GetComponentsInChildren<UILabel>()
            .Count(static label => label.Host.Name == "Name" && label.text.Length > 0);
        if (rows < 4) throw new InvalidOperationException($"only {rows} people are in the team or could join it");
    }

    protected override void OpenWindows()
    {
        var data = Global.Data;
        var role = data.roleData!;
        role.LifeV = 338;
        role.MaxLifeV = 448;
        if (!Arguments.Contains("alone"))
        {
            List<TeamMemberData> members = [Member(role.RoleID, "Aldric", 0, 0, 8, 1, 338, 448), Member(Other, "Mira", 1, 1, 6, 2, 230, 270),
                Member(5, "Isolde of the Long Jetty", 1, 2, 12, 5, 41, 500)];
            if (Arguments.Contains("full")) members.AddRange([Member(4, "小满", 0, 2, 9, 1, 410, 410), Member(6, "Bert", 0, 0, 10, 3, 0, 520, isHere: false)]);
            data.CurrentTeamData = new TeamData { TeamID = 1, LeaderRoleID = Arguments.Contains("full") ? Other : role.RoleID, TeamRoles = members };
        }
        UIManager.Instance.OpenUI(UIDefine.eHomeUI);
        if (!Arguments.Contains("home")) UIManager.Instance.OpenUI(UIDefine.eTeamPart);
        // The realm would tell who else is there.
        HotfixManager.Instance.InitNetwork();
        NotificationCenter.Instance.Execute((int)TCPGameServerCmds.CMD_SPR_LISTROLES, new SVSocketConnectEventArgs
        {
            objectData = new List<RoleDataMini>
            {
                new() { RoleID = 8, RoleName = "Finn", Level = 10, Occupation = 2 },
                new() { RoleID = 9, RoleName = "Hal", Level = 11, TeamID = 3, TeamLeaderRoleID = 9 },
            },
        });
        Super.GData.TeamUIItemQueue.Add(new TeamUIItem
        {
            TeamCmd = (int)(Arguments.Contains("alone") ? TeamCmds.Invite : TeamCmds.Join),
            OtherRoleID = 9,
            OtherRoleName = "Hal",
            Level = 11,
            AddedTicks = Global.GetCorrectLocalTime() + AnHour
        });
    }

    private static TeamMemberData Member(int id, string name, int sex, int occupation, int level, int map, int life, int most, bool isHere = true) => new()
    { RoleID = id, RoleName = name, RoleSex = sex, Occupation = occupation, Level = level, MapCode = map, CurrentLifeV = life, MaxLifeV = most, OnlineState = isHere ? 1 : 0 };
}
