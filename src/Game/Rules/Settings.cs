namespace ZaVidaRideva.GameEngine.Data;

/// <summary>What the player has set in the system window.</summary>
[Pending]
public partial class SystemSettingData;

/// <summary>What else the client remembers for a role.</summary>
[Pending]
public partial class LocalOtherData;
