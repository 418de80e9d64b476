/*
 * Applies a territory update to the character with the given role ID: it plays the death effect,
 * then sets the name colour, the owner and monster name, the countdown and the protection effect.
 * An unknown role or boss ID is logged and ends the update, the latter only after the death effect
 * was handled.
 */
using System.Globalization;

namespace Dawnmere.Game;

// The monster of a territory shows which guild owns it, and when it respawns.
public sealed partial class MonsterInfoManager
{
    private const string VacantColor = "FFFFFF";
    private const string OwnGuildColor = "5AAC46";
    private const string OtherGuildColor = "BB1F20";

    public void UpdateShenLongZhuTitle(Protocol_Territory_UpdateMonsterdata data)
    {
        if (ObjectsManager.FindSprite(data.RoleID) is not { } sprite)
        {
            OBDebug.LogError($"Territory update: no character with role ID {data.RoleID}");
            return;
        }
        var scene = Global.Data.GameScene;
        if (data.IsDead == 1 && int.TryParse(ConfigMonsters.GetMonsterXmlNodeByID(sprite.ExtensionID)?.DieTeXiao,
            CultureInfo.InvariantCulture, out var death))
            scene?.AddRoleDeco(sprite, death, isDestroy: true, default, null);
        if (ConfigMonsters.GetMonsterXmlNodeByID(data.BossID) is not { } boss)
        {
            OBDebug.LogError($"Territory update: no monster with ID {data.BossID}");
            return;
        }
        // RebornTicks counts seconds, while Ticks counts units of 100 ns, so 10 becomes
        // 100,000,000 before the comparison. Zero or a past time means that no respawn is pending.
        var isRespawning = data.RebornTicks > 0 && data.RebornTicks * TimeSpan.TicksPerSecond > TimeManager.GetCorrectDateTime().Ticks;
        var isVacant = string.IsNullOrEmpty(data.Name);
        var isOurs = data.BHID == (Global.Data.roleData?.HangHuiID ?? 0);
        if (!isVacant) sprite.HangHuiID = data.BHID;
        // Vacancy is tested first: without role data the own guild ID counts as 0, and a vacant
        // territory with BHID 0 would look like the player's.
        sprite.MonsterNameColor = isVacant ? VacantColor : isOurs ? OwnGuildColor : OtherGuildColor;
        if (isRespawning) sprite.TagType = data.RebornTicks.ToString(CultureInfo.InvariantCulture);
        var owner = isVacant ? Global.GetLang("无归属") : TextSanitizer.ForLabel(data.Name);
        // The empty third line is filled with the countdown.
        var text = $"{owner}\n{Global.GetLang(boss.SName)}\n";
        sprite.MonsterName = text;
        SetOtherMonsterName(sprite, text, "", 0, isRespawning ? data.RebornTicks : 0, NameSize);
        // True only until the respawn, and only for a vacant or foreign territory.
        var isProtected = isRespawning && (isVacant || !isOurs);
        // Removes the effect of the opposite state before the current one is added, so that the
        // two do not show together.
        sprite.RemoveChild(GetProtectionEffect(sprite, !isProtected).ToString(CultureInfo.InvariantCulture));
        scene?.AddRoleDeco(sprite, GetProtectionEffect(sprite, isProtected), isDestroy: false, default, null);
    }

    private static int GetProtectionEffect(GSprite sprite, bool isProtected) =>
        CommonFacade.GetEffectID?.Invoke(sprite.ExtensionID, isProtected) ?? 0;
}
