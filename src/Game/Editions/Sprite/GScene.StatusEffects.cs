namespace ZaVidaRideva.GameEngine.Scene;

public partial class GScene
{
    /// <summary>Somebody cannot use skills.</summary>
    public void AddChenMoDec(GSprite? sprite, long startTicks, int seconds) => sprite?.StatusEffects.Show(SilenceEffect, End(startTicks, seconds));

    /// <summary>For the scripts: lights a body up as if it were hit.</summary>
    public void AddFlashEffectWhenBeaten(GSprite? sprite) => sprite?.InvokeBodyFlash();

    /// <summary>For the scripts: an effect of their own until a moment.</summary>
    public void AddTargetDec(GSprite? sprite, int decCode, long seconds) => sprite?.StatusEffects.Show(decCode, seconds);

    /// <summary>For the scripts: takes a buff and its effect from a role.</summary>
    public void RemoveShengbeiDec(int enemy, int bufferID)
    {
        if (!EnableChangMap || Leader == null || ObjectsManager.FindSprite(enemy) is not { } sprite)
            return;
        (RoleDataOf(enemy) ?? Global.Data.roleData)?.BufferDataList?.RemoveAll(buff => buff.BufferID == bufferID);
        sprite.StatusEffects.End(Global.GetBufferDecID(bufferID));
    }
}
