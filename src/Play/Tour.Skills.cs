using Dawnmere.Realms;
using Dawnmere.Realms.TestClients;

namespace Dawnmere.Play;

/// <summary>Stations for the skills of a mage and a ranger.</summary>
internal sealed partial class Tour
{
    /// <summary>Account of the game master. It gives new heroes levels and coins.</summary>
    public const string GmAccount = "steward";

    /// <summary>Level at which a hero can learn all skills of his class.</summary>
    private const int AllSkillsLevel = 11;

    /// <summary>Enough coins for all skills of a class.</summary>
    private const int AllSkillsPrice = 1500;

    /// <summary>In seconds, from a hit to the frame in which its effect is best visible.</summary>
    private const double HitEffectDelay = 0.12;

    /// <summary>In seconds, between two GM commands. The server rejects chat messages that follow each other within a second.</summary>
    private const double ChatInterval = 1.5;

    /// <summary>In seconds, from the key press to the damage, including the run to the target.</summary>
    private const double HitTimeout = 5;

    /// <summary>A skill must hit twice within this number of attacks. One attack in twenty misses.</summary>
    private const int MaxAttacks = 6;

    private void ShowRangedClasses(Realm realm)
    {
        using var gm = new TestPlayer(realm.Address);
        gm.LogIn(GmAccount, "secret");
        gm.EnterWithNewRole("Wren");
        CreateHero(-540, 62, gm);
        ShowSkillHit("fireball", Key.Digit1, 3);
        ShowSkillHit("frost nova", Key.Digit2, 9);
        ShowSkillHit("meteor", Key.Digit4, 20);
        CreateHero(-540, -22, gm);
        ShowSkillHit("arrow", Key.Space, 1);
        ShowSkillHit("rain of arrows", Key.Digit3, 7);
    }

    /// <summary>Creates another hero, lets him learn all skills and walks to the monsters of the meadow.</summary>
    /// <param name="classX">Place of the button for his class, as in <see cref="ClickAt"/>.</param>
    /// <param name="classY">See <paramref name="classX"/>.</param>
    /// <param name="gm">Gives him the level and the coins for the skills.</param>
    private void CreateHero(float classX, float classY, TestPlayer gm)
    {
        ReturnToHeroes();
        UIManager.Instance.TryGetUI<RoleSelector>(out var heroes);
        // The button for a new hero stands below the existing ones.
        ClickAt(-510, 147 - heroes!.GetRolesCount() * 84);
        WaitFor("the character creation", CanCreateHero, 1);
        ClickAt(classX, classY);
        WaitFor("the hero of the chosen class", CanCreateHero, 1);
        Press(Key.Enter);
        WaitForWorld();
        foreach (var command in new[] { $"-addmoney {Role.RoleName} {AllSkillsPrice}", $"-setlev {Role.RoleName} {AllSkillsLevel}" })
        {
            gm.Client.Send((int)TCPGameServerCmds.CMD_SPR_CHAT,
                DataHelper.ObjectToBytes(new SpritChatData { index = 2, textMsg = command }));
            WaitSeconds(ChatInterval);
        }
        // The key of a skill that is not yet learned: the first one is free, the others open the skill window, where Enter pays.
        Press(Key.Digit1);
        foreach (var skill in new[] { Key.Digit2, Key.Digit3, Key.Digit4 })
        {
            Press(skill);
            WaitFor("the skill window", static () => IsOpen(UIDefine.eSkillPart), 0.5);
            Press(Key.Enter);
            Press(Key.Escape);
        }
        GoToMeadow();
        WalkTo(1700, 3000);
    }

    /// <summary>Saves a screenshot of the second hit. The effects of the first one are still being loaded and appear late.</summary>
    /// <param name="cooldown">Of the skill, in seconds.</param>
    private void ShowSkillHit(string skill, Key key, double cooldown)
    {
        var hits = 0;
        for (var attacks = 1; ; attacks++)
        {
            var target = SelectTarget(skill);
            var life = target.VLife;
            Press(key);
            for (var end = _gameTime + HitTimeout; _gameTime < end && target.VLife >= life;) Step();
            if (target.VLife < life) hits++;
            if (hits == 2) break;
            Check($"{skill}: two of {MaxAttacks} attacks hit", attacks < MaxAttacks);
            WaitSeconds(cooldown);
        }
        WaitSeconds(HitEffectDelay);
        SaveStation(skill);
        WaitSeconds(2);
    }

    /// <summary>Selects the next enemy. If there is none, waits until monsters respawn.</summary>
    private GSprite SelectTarget(string skill)
    {
        Press(Key.Tab);
        for (var time = 0.0; Global.Data.GameScene!.SelectedSprite == null && time < WaitTimeout; time += 2)
        {
            WaitSeconds(2);
            Press(Key.Tab);
        }
        return Global.Data.GameScene!.SelectedSprite ?? throw new TourException($"{skill}: there is no target");
    }
}
