using Dawnmere.Game;

namespace Dawnmere.Builder;

/// <summary>Plans the code modules that the game loads at run time: the scripts, and the patches for the program itself. They are compiled
/// separately and signed with the key of this machine.</summary>
internal sealed class ModulePlan(SourceFolder content)
{
    /// <summary>The private key, relative to the folder of the sources.</summary>
    public const string KeyFile = "../build/keys/module.private";

    private static readonly (string Project, string Target)[] Modules =
        [("Scripts", ScriptModuleLoader.ModuleName), ("Patches", ScriptModuleLoader.PatchModuleName)];

    /// <summary>Returns no items for an edition without scripts of its own.</summary>
    public IEnumerable<BuildItem> GetItems(BuildReport report)
    {
        var key = content.GetPath(KeyFile);
        foreach (var (project, target) in Modules)
        {
            var source = content.GetPath($"../src/{project}");
            var assembly = content.GetPath($"../build/scripts/Dawnmere.{project}.dll");
            if (!Directory.Exists(source))
                continue;
            if (File.Exists(assembly) && File.Exists(key))
                yield return new BuildItem(target, [assembly, key],
                    _ => new SignedModule(File.ReadAllBytes(assembly), DateTime.UtcNow).Sign(File.ReadAllBytes(key), target));
            else
                report.Error(source, 0, $"not compiled yet, run: dotnet build -c Release src/{project}");
        }
    }
}
