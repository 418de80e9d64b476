namespace ZaVidaRideva.JavaPlugins;

// Speech functions of phones. On a desktop they do nothing.
public static partial class ZPWXJava
{
    public static void StartCheckTTS()
    {
    }

    public static void StartCheckTTSResult(string resultStr) => OBDebug.Log("StartCheckTTSResult");

    public static void SpeakText(string text)
    {
    }

    public static void InitVoiceToWord(string appid)
    {
    }

    public static void PressRedioBtn()
    {
    }

    public static void ReleaseRedioBtn()
    {
    }

    /// <summary>Logs only the length, because the text can be a private message.</summary>
    public static void RecordToWord(string voice) => OBDebug.Log($"RecordToWord: {voice.Length} letters");

    public static void DestoryVoiceToWord()
    {
    }
}
