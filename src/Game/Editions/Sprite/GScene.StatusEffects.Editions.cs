namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    private const int SilenceEffect = 5;

    /// <summary>Shows that a character is silenced and cannot use skills.</summary>
    public void AddChenMoDec(GSprite? sprite, long startTicks, int seconds) =>
        sprite?.StatusEffects.Show(SilenceEffect, End(startTicks, seconds));

    /// <summary>For scripts: flashes a body as if it were hit.</summary>
    public void AddFlashEffectWhenBeaten(GSprite? sprite) => sprite?.InvokeBodyFlash();

    /// <summary>For scripts: shows a custom effect until a point in time.</summary>
    public void AddTargetDec(GSprite? sprite, int decCode, long seconds) => sprite?.StatusEffects.Show(decCode, seconds);

    /// <summary>For scripts: removes a buff and its effect from a character.</summary>
    public void RemoveShengbeiDec(int enemy, int bufferID)
    {
        if (!EnableChangMap || Leader == null || ObjectsManager.FindSprite(enemy) is not { } sprite)
            return;
        (RoleDataOf(enemy) ?? Global.Data.roleData)?.BufferDataList?.RemoveAll(buff => buff.BufferID == bufferID);
        sprite.StatusEffects.End(Global.GetBufferDecID(bufferID));
    }
}
