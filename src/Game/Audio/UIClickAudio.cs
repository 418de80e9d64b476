namespace KyAudio;

/// <summary>Sounds of a widget for clicks and for the end of a drag.</summary>
public sealed class UIClickAudio : Behaviour, IPointerTarget
{
    public UIAudioName AudioName, DragName;

    public static void PlayAudio(UIAudioName audioName) => KyAudioManager.Instance.PlaySound(audioName switch
    {
        UIAudioName.ClickBtn => KyAudioConst.ClickButton1,
        UIAudioName.CloseBtn => KyAudioConst.ClickButton2,
        UIAudioName.Buy => KyAudioConst.Trade_Buy,
        UIAudioName.Sell => KyAudioConst.Trade_Sell,
        UIAudioName.ClickFunction => KyAudioConst.Button_Function,
        UIAudioName.ClickTab => KyAudioConst.Button_Tab,
        _ => "",
    });

    public void OnClick() => PlayAudio(AudioName);

    public void OnDragEnd() => PlayAudio(DragName);
}
