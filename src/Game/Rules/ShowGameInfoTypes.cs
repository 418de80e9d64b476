namespace Dawnmere.Game;

/// <summary>Where a message to the player is shown.</summary>
public enum ShowGameInfoTypes
{
    None,
    OnlySysHint,
    OnlyBox,
    OnlyErr,
    ErrAndBox,
    HintAndBox,
    LittleSysHint,
    SysHintAndChatBox,
    OnlyChatBox,
    OnlyChatBoxNoError,
}
