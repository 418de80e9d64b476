using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

// The buttons that choose the next enemy: each in reach comes once, then it begins anew.
public partial class GScene
{
    private const int NoPlayersText = 5016043;

    /// <summary>The first go first.</summary>
    private enum TargetPriority { QuestTarget, LastAttacker, Boss, Other }

    /// <summary>Who has been chosen in this round.</summary>
    public List<GSprite> SelectedMonsterSpriteList { get; } = [];

    public List<GSprite> SelectedOtherRoleSpriteList { get; } = [];

    /// <summary>How far the buttons reach, in centimetres.</summary>
    public int selectRadius => (int)ConfigSystemParam.GetSystemParamIntByName("JiNengFanWei");

    /// <summary>Who is hardly farther than the nearest counts as just as near.</summary>
    public int selectRange => (int)ConfigSystemParam.GetSystemParamIntByName("JiNengTongXin");

    /// <summary>The next monster in sight that may be fought. Those whom a quest asks for go first, then who has struck the leader last, then bosses: one
    /// may sleep behind trees.</summary>
    public void SelectMonsterSprite(bool isReCheck)
    {
        SelectedOtherRoleSpriteList.Clear();
        var monsters = Candidates(SelectedMonsterSpriteList, isReCheck,
            static sprite => sprite.SpriteType == GSpriteTypes.Monster && !HasExpired(sprite));
        var first = monsters.Select(PriorityOf).DefaultIfEmpty().Min();
        monsters.RemoveAll(monster => PriorityOf(monster) != first);
        if (!SelectNext(monsters, SelectedMonsterSpriteList) && !isReCheck) SelectMonsterSprite(true);
        else if (monsters.Count == 0) SelectFallback(isPlayer: false);
    }

    private TargetPriority PriorityOf(GSprite sprite)
    {
        if (sprite.SpriteType != GSpriteTypes.Monster)
            return TargetPriority.Other;
        if (Global.IsWanted(sprite.ExtensionID))
            return TargetPriority.QuestTarget;
        if (sprite == Targets.LastAttacker)
            return TargetPriority.LastAttacker;
        return sprite.IsBossType ? TargetPriority.Boss : TargetPriority.Other;
    }

    /// <summary>The next player in sight who may be fought.</summary>
    public void SelectOtherRoleSprite(bool isReCheck)
    {
        if (Global.CurrentMapData?.PKMode == (int)MapPKModesType.NoPK)
        {
            Super.HintMainText(LangVO.GetContent(NoPlayersText));
            return;
        }
        SelectedMonsterSpriteList.Clear();
        var roles = Candidates(SelectedOtherRoleSpriteList, isReCheck,
            static sprite => sprite.SpriteType == GSpriteTypes.Other && !InSafeRegion(sprite));
        if (!SelectNext(roles, SelectedOtherRoleSpriteList) && !isReCheck) SelectOtherRoleSprite(true);
        else if (roles.Count == 0) SelectFallback(isPlayer: true);
    }

    /// <summary>The nearest of some; of those who are about as near, the one who lies straightest ahead of the map's corner and the leader.</summary>
    public GSprite GetOtherRoleSpriteFormList(List<GSprite> sprites)
    {
        var here = Vector(Leader!);
        sprites.Sort((one, other) => FarFrom(one).CompareTo(FarFrom(other)));
        var limit = FarFrom(sprites[0]) + (float)selectRange * selectRange;
        return sprites.TakeWhile(sprite => FarFrom(sprite) <= limit).MinBy(sprite => Math.Acos(Math.Clamp(
            Vector2.Dot(Vector2.Normalize(here), Vector2.Normalize(Vector(sprite))), -1, 1)))!;

        float FarFrom(GSprite sprite) => Vector2.DistanceSquared(here, Vector(sprite));

        static Vector2 Vector(GSprite sprite) => new(sprite.cx, sprite.cy);
    }

    /// <summary>As if the player had clicked on somebody; nobody lets go.</summary>
    /// <param name="isReCheck">He may have gone or fallen since he was seen: the player is told.</param>
    public void SelectSprite(GSprite? sprite, bool isReCheck = false)
    {
        if (isReCheck && (sprite is not { VLife: > 0 } || !IsWithinRange(sprite, selectRadius)))
        {
            Super.HintMainText(Global.GetLang(sprite is { VLife: <= 0 } ? "该玩家已死亡" : "该玩家已不在此范围"));
            return;
        }
        if (sprite == null) PlayZone.HideAllFace_Proxy();
        else Notify(sprite);
        SelectedSprite = sprite;
    }

    /// <summary>Whether a monster belongs to a role, or to its guild.</summary>
    public static bool IsSelfMonster(GSprite? sprite, MonsterData? monster, RoleData? role)
    {
        if (sprite == null || monster == null || role == null)
            return false;
        return sprite.MasterRoleID == role.RoleID || sprite.MonsterType switch
        {
            MonsterTypes.EscortTarget => monster.MasterRoleID == role.RoleID,
            MonsterTypes.EscortClubTarget => sprite.HangHuiID == role.HangHuiID,
            _ => false,
        };
    }

    /// <summary>Foes in the picture whose turn it is. Those in front of whom a button or a window stands come when there is nobody else, unless they go before others.</summary>
    private List<GSprite> Candidates(List<GSprite> visited, bool isReCheck, Predicate<GSprite> isWanted)
    {
        var foes = ObjectsManager.SpriteList.Values.Where(sprite => isWanted(sprite) && IsWithinRange(sprite, selectRadius)
            && IsFoe(sprite) && ScreenPositionOf(sprite) != null && !visited.Contains(sprite)).ToList();
        // The next one is another one, unless nobody else is there. He may have been chosen by a click or a blow.
        if ((!isReCheck || foes.Count > 1) && Targets.Selected is { } before) foes.Remove(before);
        return foes.Exists(IsUncovered) || !isReCheck ? foes.FindAll(IsUncovered) : foes;

        bool IsUncovered(GSprite foe) =>
            PriorityOf(foe) != TargetPriority.Other || ScreenPositionOf(foe) is { } at && !MainGame.IsHasUITouch(at.X, at.Y, 0);
    }

    private bool SelectNext(List<GSprite> sprites, List<GSprite> visited)
    {
        if (sprites.Count == 0)
        {
            visited.Clear();
            return false;
        }
        GSprite[] previous = [.. visited];
        SelectSprite(GetOtherRoleSpriteFormList(sprites));
        visited.InsertRange(0, previous);
        return true;
    }

    /// <summary>Whoever is chosen by a click or a blow begins another round, and so does whoever falls: the nearest comes next.</summary>
    internal void RestartCycle(GSprite? selected)
    {
        foreach (var visited in (List<GSprite>[])[SelectedMonsterSpriteList, SelectedOtherRoleSpriteList])
        {
            visited.Clear();
            if (selected != null) visited.Add(selected);
        }
    }

    /// <summary>Whoever is chosen is no worse for standing alone, or beyond the picture.</summary>
    private void SelectFallback(bool isPlayer)
    {
        if (Targets.Selected is { VLife: > 0 } selected && IsFoe(selected))
            return;
        // A blow finds who stands close by beyond the picture, too: the player must not read that nobody is near.
        if (!isPlayer && BasicAttack is { } basicAttack
            && FindEnemyForAttack(Math.Max(basicAttack.AutoLockDistance, basicAttack.AttackDistance)) is { } enemy)
        {
            SelectSprite(enemy);
            return;
        }
        SelectSprite(null);
        SkillJoystickManager.instance.SetSelectSpriteEffectActive(isPlayer);
    }

    private bool IsWithinRange(GSprite sprite, int radius) => DistanceToLeader(sprite) < radius;

    /// <summary>The pixel at which one sees it; null beyond the rim. Some are small.</summary>
    internal static Vector2? ScreenPositionOf(GSprite sprite)
    {
        if (!Global.MainCamera.Exists() || sprite.CurrTrans is not { } place)
            return Vector2.Zero;
        var at = Global.MainCamera.WorldToScreen(place.Position + Vector3.UnitY / 2);
        return at.Z > 0 && at.X >= 0 && at.X < Global.MainCamera.PixelWidth && at.Y >= 0 && at.Y < Global.MainCamera.PixelHeight
            ? new(at.X, at.Y) : null;
    }
}
