namespace Dawnmere.Game;

/// <summary>Tunnels with a name. All others are plain numbers; <see cref="TunnelIds"/> names some of them.</summary>
public enum TunnelDefine
{
    None = -1,
    CheckAllTaskOnLogin = 1,
    SystemWizardPartOB = 2,
    NewChengJiu = 3,
    CheckIsOpposition = 4,
    SpriteUpdateNameColor = 5,
    TaskBoxMiniRefreshMiniPartClear = 6,
    TaskBoxMiniRefreshMiniPartCreate = 7,
    DragonPrestigeSkillIsNewSkill = 8,
    GongnengYugaoMgrUpdateIcons = 9,
    Max = 10000000,
}
