namespace Dawnmere.Game;

// Handlers for events of the scene.
public partial class PlayZone
{
    private void InitializeGameScene()
    {
        scene = Global.Data.GameScene = new GScene();
        scene.MapConversion += MapConversion;
        scene.LeftButtonClickOnSprite += LeftButtonClickOnSprite_Proxy;
        scene.SpriteDeadNotify += SpriteDeadNotify_Proxy;
        scene.KillSpriteNotify += KillSpriteNotify;
        scene.GoodsPackNotify = GoodsPackNotify;
        scene.AutoFindRoadDecoNotify = AutoFindRoadDecoNotify_Proxy;
        scene.AutoFightDecoNotify = AutoFightDecoNotify_Proxy;
        scene.AutoFightingNoDrugNotfiy = AutoFightingNoDrugNotfiy_Proxy;
        scene.EndAutoFightNotifiy = EndAutoFightNotifiy;
        scene.m_DisableInputEvent = DisableInputEventProc_Proxy;
        scene.SafeRegionNotfiy = SafeRegionNotfiy_Proxy;
        scene.SafeRegionWithoutNPCNotify = SafeRegionWithoutNPCNotify_Proxy;
    }

    /// <summary>Ends the effect of a dead monster's last attack, and starts its death effect if it has one.</summary>
    private static void KillSpriteNotify(object? sender, SpriteNotifyEventArgs e)
    {
        if (e.SpriteType != GSpriteTypes.Monster || ObjectsManager.FindSprite(e.RoleID) is not { } monster)
            return;
        ManagedObject.RemoveObject(monster.MagicEffect.OrNull()?.Host);
        if (Global.SafeConvertToInt32(ConfigMonsters.GetMonsterXmlNodeByID(monster.ExtensionID)?.DieTeXiao) is > 0 and var death)
            Global.Data.GameScene?.AddRoleDeco(monster, death, isDestroy: true, default, null);
    }

    public static void GoodsPackNotify(object? sender, GoodsPackNotifyEventArgs e) => GameInstance.Game.SpriteClickOnGoodsPack(e.AutoID, 1);

    private static void EndAutoFightNotifiy(object? sender, EventArgs e)
    {
        if (Global.IsAutoFighting()) Super.HintEndAutoFight(false);
    }
}
