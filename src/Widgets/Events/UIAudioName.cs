namespace Dawnmere.Widgets;

/// <summary>What kind of click it was, for the ear.</summary>
public enum UIAudioName : byte { None, ClickBtn, CloseBtn, Buy, Sell, ClickFunction, ClickTab, ClickSortOut }
