using System.Numerics;

namespace ZaVidaRideva.GameEngine.Scene;

// The keys that select the next enemy. Each enemy in reach comes once, then the cycle restarts.
public partial class GScene
{
    private const int NoPlayersText = 5016043;

    /// <summary>In order of selection.</summary>
    private enum TargetPriority { QuestTarget, LastAttacker, Boss, Other }

    /// <summary>Sprites that this cycle has already selected.</summary>
    public List<GSprite> SelectedMonsterSpriteList { get; } = [];

    public List<GSprite> SelectedOtherRoleSpriteList { get; } = [];

    /// <summary>Range of the selection keys, in cm.</summary>
    public int selectRadius => (int)ConfigSystemParam.GetSystemParamIntByName("JiNengFanWei");

    /// <summary>Enemies count as equally near if their squared distances differ by at most the square of this value, in cm.</summary>
    public int selectRange => (int)ConfigSystemParam.GetSystemParamIntByName("JiNengTongXin");

    /// <summary>Selects the next attackable monster on the screen: first those of a quest, then the latest attacker, then bosses, then all
    /// others.</summary>
    public void SelectMonsterSprite(bool isReCheck)
    {
        SelectedOtherRoleSpriteList.Clear();
        var monsters = FindCandidates(SelectedMonsterSpriteList, isReCheck,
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
        if (Global.IsQuestTarget(sprite.ExtensionID))
            return TargetPriority.QuestTarget;
        if (sprite == Targets.LastAttacker)
            return TargetPriority.LastAttacker;
        return sprite.IsBossType ? TargetPriority.Boss : TargetPriority.Other;
    }

    /// <summary>Selects the next attackable player on the screen.</summary>
    public void SelectOtherRoleSprite(bool isReCheck)
    {
        if (Global.CurrentMapData?.PKMode == (int)MapPKModesType.NoPK)
        {
            Super.HintMainText(LangVO.GetContent(NoPlayersText));
            return;
        }
        SelectedMonsterSpriteList.Clear();
        var roles = FindCandidates(SelectedOtherRoleSpriteList, isReCheck,
            static sprite => sprite.SpriteType == GSpriteTypes.Other && !InSafeRegion(sprite));
        if (!SelectNext(roles, SelectedOtherRoleSpriteList) && !isReCheck) SelectOtherRoleSprite(true);
        else if (roles.Count == 0) SelectFallback(isPlayer: true);
    }

    /// <summary>
    /// Returns the nearest sprite. Among equally near ones it takes the smallest angle between the position vectors of sprite and leader,
    /// seen from the map's origin.
    /// </summary>
    public GSprite GetOtherRoleSpriteFormList(List<GSprite> sprites)
    {
        var here = Vector(Leader!);
        sprites.Sort((one, other) => SquaredDistance(one).CompareTo(SquaredDistance(other)));
        var limit = SquaredDistance(sprites[0]) + (float)selectRange * selectRange;
        return sprites.TakeWhile(sprite => SquaredDistance(sprite) <= limit).MinBy(AngleToLeader)!;

        double AngleToLeader(GSprite sprite) =>
            Math.Acos(Math.Clamp(Vector2.Dot(Vector2.Normalize(here), Vector2.Normalize(Vector(sprite))), -1, 1));

        float SquaredDistance(GSprite sprite) => Vector2.DistanceSquared(here, Vector(sprite));

        static Vector2 Vector(GSprite sprite) => new(sprite.cx, sprite.cy);
    }

    /// <summary>Selects a sprite as a click would; null clears the selection.</summary>
    /// <param name="isReCheck">Tells the player if the sprite has died or left since.</param>
    public void SelectSprite(GSprite? sprite, bool isReCheck = false)
    {
        if (isReCheck && (sprite is not { VLife: > 0 } || !IsWithinRange(sprite, selectRadius)))
        {
            Super.HintMainText(Global.GetLang(sprite is { VLife: <= 0 } ? "该玩家已死亡" : "该玩家已不在此范围"));
            return;
        }
        if (sprite == null) PlayZone.HideAllFace_Proxy();
        else NotifyClicked(sprite);
        SelectedSprite = sprite;
    }

    /// <summary>Whether a monster belongs to a player, or an escorted one to his guild.</summary>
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

    /// <summary>Returns the enemies on the screen that this cycle has not selected yet. Common enemies behind a button or a window are only
    /// included in the second round, and only if there are no others.</summary>
    private List<GSprite> FindCandidates(List<GSprite> visited, bool isReCheck, Predicate<GSprite> isWanted)
    {
        var enemies = ObjectsManager.SpriteList.Values
            .Where(sprite => isWanted(sprite) && IsWithinRange(sprite, selectRadius) && IsEnemy(sprite))
            .Where(sprite => ScreenPositionOf(sprite) != null && !visited.Contains(sprite)).ToList();
        // The selected enemy comes again only if there is no other. A click or an attack may have selected it.
        if ((!isReCheck || enemies.Count > 1) && Targets.Selected is { } before) enemies.Remove(before);
        return enemies.Exists(IsUncovered) || !isReCheck ? enemies.FindAll(IsUncovered) : enemies;

        bool IsUncovered(GSprite enemy) =>
            PriorityOf(enemy) != TargetPriority.Other || ScreenPositionOf(enemy) is { } at && !MainGame.IsHasUITouch(at.X, at.Y, 0);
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

    /// <summary>
    /// Restarts the selection cycle when a click, an attack or a death changes the selection, so that the nearest enemy comes next.
    /// </summary>
    internal void RestartCycle(GSprite? selected)
    {
        foreach (var visited in (List<GSprite>[])[SelectedMonsterSpriteList, SelectedOtherRoleSpriteList])
        {
            visited.Clear();
            if (selected != null) visited.Add(selected);
        }
    }

    /// <summary>Called when there is nothing to select. A living enemy stays selected, even off-screen.</summary>
    private void SelectFallback(bool isPlayer)
    {
        if (Targets.Selected is { VLife: > 0 } selected && IsEnemy(selected))
            return;
        // A basic attack would also find an enemy that is close by but off-screen. Select this one, instead of telling the player that none
        // is near.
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

    /// <summary>Returns the screen position in pixels, null if off-screen, or (0, 0) if there is no camera or the sprite has no body yet.
    /// It is measured near the ground, because some sprites are small.</summary>
    internal static Vector2? ScreenPositionOf(GSprite sprite)
    {
        if (!Global.MainCamera.Exists() || sprite.CurrTrans is not { } place)
            return Vector2.Zero;
        var at = Global.MainCamera.WorldToScreen(place.Position + Vector3.UnitY / 2);
        var isInWindow = at.X >= 0 && at.X < Global.MainCamera.PixelWidth && at.Y >= 0 && at.Y < Global.MainCamera.PixelHeight;
        return at.Z > 0 && isInWindow ? new(at.X, at.Y) : null;
    }
}
