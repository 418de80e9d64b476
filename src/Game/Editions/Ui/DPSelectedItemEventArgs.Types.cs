namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>Returns whether the selection is accepted.</summary>
public delegate bool DPSelectedItemBoolEventHandler(object? sender, DPSelectedItemEventArgs e);
