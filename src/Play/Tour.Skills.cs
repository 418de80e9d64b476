using Dawnmere.Realms;
using Dawnmere.Realms.TestClients;

namespace Dawnmere.Play;

/// <summary>A mage and a ranger show how they fight.</summary>
internal sealed partial class Tour
{
    /// <summary>Who orders what would take hours.</summary>
    public const string GmAccount = "steward";

    /// <summary>How far a hero is who knows every skill, and what the lessons cost.</summary>
    private const int AllSkillsLevel = 11, AllSkillsPrice = 1500;

    /// <summary>Until a hit is seen best, and until one may say another line.</summary>
    private const double HitShotDelay = 0.12, ChatInterval = 1.5;

    /// <summary>Seconds from a press until the foe is hurt, with the way to him.</summary>
    private const double HitTimeout = 5;

    private void ShowRangedClasses(Realm realm)
    {
        using var master = new TestPlayer(realm.Address);
        master.LogIn(GmAccount, "secret");
        master.EnterWithNewRole("Wren");
        CreateHero(-540, 62, master);
        ShowSkillHit("fireball", Key.Digit1, 3);
        ShowSkillHit("frost nova", Key.Digit2, 9);
        ShowSkillHit("meteor", Key.Digit4, 20);
        CreateHero(-540, -22, master);
        ShowSkillHit("arrow", Key.Space, 1);
        ShowSkillHit("rain of arrows", Key.Digit3, 7);
    }

    /// <summary>Makes a hero of the calling that stands there in the list, lets him learn all there is, and leads him to the meadow.</summary>
    private void CreateHero(float x, float y, TestPlayer master)
    {
        ReturnToHeroes();
        UIManager.Instance.TryGetUI<RoleSelector>(out var heroes);
        ClickAt(-510, 147 - heroes!.GetRolesCount() * 84);
        Wait("another hero", IsCreatingRole, 1);
        ClickAt(x, y);
        Wait("that he has turned round", IsCreatingRole, 1);
        Press(Key.Enter);
        WaitForWorld();
        foreach (var order in new[] { $"-addmoney {Role.RoleName} {AllSkillsPrice}", $"-setlev {Role.RoleName} {AllSkillsLevel}" })
        {
            master.Client.Send((int)TCPGameServerCmds.CMD_SPR_CHAT, DataHelper.ObjectToBytes(new SpritChatData { index = 2, textMsg = order }));
            WaitSeconds(ChatInterval);
        }
        Press(Key.Digit1);
        // The others have a price.
        foreach (var lesson in new[] { Key.Digit2, Key.Digit3, Key.Digit4 })
        {
            Press(lesson);
            Wait("the lesson", static () => IsOpen(UIDefine.eSkillPart), 0.5);
            Press(Key.Enter);
            Press(Key.Escape);
        }
        GoToMeadow();
        WalkTo(1700, 3000);
    }

    /// <summary>Looks on when a blow hits: the second that does, for what was never seen before comes a moment late. One in twenty misses.</summary>
    /// <param name="rest">Seconds until the skill is ready again.</param>
    private void ShowSkillHit(string name, Key key, double rest)
    {
        for (int blows = 1, hits = 0; ; blows++)
        {
            Press(Key.Tab);
            // The fallen take ten seconds to come back.
            for (var time = 0.0; Global.Data.GameScene!.SelectedSprite == null && time < WaitTimeout; time += 2)
            {
                WaitSeconds(2);
                Press(Key.Tab);
            }
            var foe = Global.Data.GameScene!.SelectedSprite ?? throw new TimeoutException($"there is nobody for the {name}");
            var life = foe.VLife;
            Press(key);
            for (var end = _gameTime + HitTimeout; _gameTime < end && foe.VLife >= life;) Step();
            if (foe.VLife < life && ++hits == 2) break;
            Check($"the {name} hits", blows < 6);
            WaitSeconds(rest);
        }
        WaitSeconds(HitShotDelay);
        SaveStation(name);
        WaitSeconds(2);
    }
}
