namespace Dawnmere.Widgets;

/// <summary>Selects the sound of a click.</summary>
public enum UIAudioName : byte { None, ClickBtn, CloseBtn, Buy, Sell, ClickFunction, ClickTab, ClickSortOut }
