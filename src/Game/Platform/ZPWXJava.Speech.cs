namespace ZaVidaRideva.JavaPlugins;

// Speech services of phones: a desktop has none, so that nothing is spoken and nothing is heard.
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

    /// <summary>What was said belongs in no log.</summary>
    public static void RecordToWord(string voice) => OBDebug.Log($"RecordToWord: {voice.Length} letters");

    public static void DestoryVoiceToWord()
    {
    }
}
