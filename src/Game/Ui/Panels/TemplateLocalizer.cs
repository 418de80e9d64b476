namespace UI;

/// <summary>Translates the texts of a template into the player's language, also when the language changes later.</summary>
public sealed class TemplateLocalizer : Behaviour
{
    /// <summary>A text of the template: its source text and its current translation.</summary>
    private sealed class LocalizedText(Func<string> read, Action<string> write)
    {
        private readonly string _source = read();
        private string _shown = read();

        /// <summary>Translates the text, unless code has replaced it.</summary>
        public void Show()
        {
            if (read() == _shown)
                write(_shown = Global.GetLang(_source));
        }
    }

    private readonly List<LocalizedText> _texts = [];

    /// <summary>Translates a copy of a template.</summary>
    public static void Localize(SceneObject copy)
    {
        var texts = new List<LocalizedText>();
        foreach (var label in copy.GetComponentsInChildren<UILabel>(includeInactive: true))
            if (label.text.Length > 0)
                texts.Add(new LocalizedText(() => label.text, text => label.text = text));
        foreach (var input in copy.GetComponentsInChildren<UITextInput>(includeInactive: true))
            if (input.placeholder.Length > 0)
                texts.Add(new LocalizedText(() => input.placeholder, text => input.placeholder = text));
        if (texts.Count == 0)
            return;
        copy.AddComponent<TemplateLocalizer>()._texts.AddRange(texts);
        texts.ForEach(static text => text.Show());
    }

    protected override void OnCreated() => Global.LanguageChanged += Show;

    protected override void OnDestroyed() => Global.LanguageChanged -= Show;

    private void Show() => _texts.ForEach(static text => text.Show());
}
