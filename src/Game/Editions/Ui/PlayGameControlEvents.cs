/*
 * Holds the event names as constants, so that senders and listeners share one spelling and a
 * mistyped name fails to compile.
 */
namespace ZaVidaRideva.GameFramework.Logic;

/// <summary>Names of the events with which windows control the game.</summary>
public static class PlayGameControlEvents
{
    public const string EventShowParcel = "EventShowParcel";
    public const string EventPrivateChat = "EventPrivateChat";
    public const string EventSendMail = "EventSendMail";
    public const string EventOpenBaoDian = "EventOpenBaoDian";
    public const string EventOpenNPCSale = "EventOpenNPCSale";
    public const string EventOpenMallBuyGoodsID = "EventOpenMallBuyGoodsID";
    public const string EventMergeWin = "EventMergeWin";
    public const string EventFuBen = "EventFuBen";
    /// <summary>
    /// The text differs from the constant's name, so anything that spells the event out must use
    /// "EventSystemWizard".
    /// </summary>
    public const string EventWizardEvent = "EventSystemWizard";
    public const string EventWindowOperation = "EventWindowOperation";
    public const string EventMenuIconBoxAddIcon = "EventMenuIconBoxAddIcon";
    public const string EventAddHintIcon = "EventAddHintIcon";
}
