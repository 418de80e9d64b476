namespace UI;

/// <summary>Shows the texts that a template was written with in the player's language, also when the player chooses another one.</summary>
public sealed class TemplateLocalizer : Behaviour
{
    /// <summary>A text of the template: what it says in the source language and what is shown for it.</summary>
    private sealed class LocalizedText(Func<string> read, Action<string> write)
    {
        private readonly string _source = read();
        private string _shown = read();

        /// <summary>What the panel's code has written in its place stays.</summary>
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
