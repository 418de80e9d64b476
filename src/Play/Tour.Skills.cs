using Dawnmere.Realms;
using Dawnmere.Realms.TestClients;

namespace Dawnmere.Play;

/// <summary>A mage and a ranger show how they fight.</summary>
internal sealed partial class Tour
{
    /// <summary>Who orders what would take hours.</summary>
    public const string Master = "steward";

    /// <summary>How far a hero is who knows every skill, and what the lessons cost.</summary>
    private const int LessonsLevel = 11, LessonsCoins = 1500;

    /// <summary>Until a hit is seen best, and until one may say another line.</summary>
    private const double HitSpan = 0.12, ChatSpan = 1.5;

    /// <summary>Seconds from a press until the foe is hurt, with the way to him.</summary>
    private const double LongestBlow = 5;

    private void FightFromAfar(Realm realm)
    {
        using var master = new TestPlayer(realm.Address);
        master.LogIn(Master, "secret");
        master.EnterWithNewRole("Wren");
        BeginAs(-540, 62, master);
        Strike("fireball", Key.Digit1, 3);
        Strike("frost nova", Key.Digit2, 9);
        Strike("meteor", Key.Digit4, 20);
        BeginAs(-540, -22, master);
        Strike("arrow", Key.Space, 1);
        Strike("rain of arrows", Key.Digit3, 7);
    }

    /// <summary>Makes a hero of the calling that stands there in the list, lets him learn all there is, and leads him to the meadow.</summary>
    private void BeginAs(float x, float y, TestPlayer master)
    {
        GoBackToHeroes();
        UIManager.Instance.TryGetUI<RoleSelector>(out var heroes);
        ClickAt(-510, 147 - heroes!.GetRolesCount() * 84);
        Wait("another hero", IsMakingHero, 1);
        ClickAt(x, y);
        Wait("that he has turned round", IsMakingHero, 1);
        Press(Key.Enter);
        WaitForWorld();
        foreach (var order in new[] { $"-addmoney {Role.RoleName} {LessonsCoins}", $"-setlev {Role.RoleName} {LessonsLevel}" })
        {
            master.Client.Send((int)TCPGameServerCmds.CMD_SPR_CHAT, DataHelper.ObjectToBytes(new SpritChatData { index = 2, textMsg = order }));
            Pass(ChatSpan);
        }
        Press(Key.Digit1);
        // The others have a price.
        foreach (var lesson in new[] { Key.Digit2, Key.Digit3, Key.Digit4 })
        {
            Press(lesson);
            Wait("the lesson", static () => Open(UIDefine.eSkillPart), 0.5);
            Press(Key.Enter);
            Press(Key.Escape);
        }
        GoToMeadow();
        GoTo(1700, 3000);
    }

    /// <summary>Looks on when a blow hits: the second that does, for what was never seen before comes a moment late. One in twenty misses.</summary>
    /// <param name="rest">Seconds until the skill is ready again.</param>
    private void Strike(string name, Key key, double rest)
    {
        for (int blows = 1, hits = 0; ; blows++)
        {
            Press(Key.Tab);
            // The fallen take ten seconds to come back.
            for (var time = 0.0; Global.Data.GameScene!.SelectedSprite == null && time < Patience; time += 2)
            {
                Pass(2);
                Press(Key.Tab);
            }
            var foe = Global.Data.GameScene!.SelectedSprite ?? throw new TimeoutException($"there is nobody for the {name}");
            var life = foe.VLife;
            Press(key);
            for (var end = _now + LongestBlow; _now < end && foe.VLife >= life;) Step();
            if (foe.VLife < life && ++hits == 2) break;
            Check($"the {name} hits", blows < 6);
            Pass(rest);
        }
        Pass(HitSpan);
        Station(name);
        Pass(2);
    }
}
