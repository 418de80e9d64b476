using System.Security.Cryptography;
using System.Text;
using Dawnmere;
using Xunit;
using Xunit.Sdk;
using Xunit.v3;

[assembly: TestCollectionOrderer(typeof(TestOrder))]
[assembly: TestClassOrderer(typeof(TestOrder))]
[assembly: TestMethodOrderer(typeof(TestOrder))]
[assembly: TestCaseOrderer(typeof(TestOrder))]

namespace Dawnmere;

/// <summary>Sorts tests by the hash of their names, so that the order is the same on every machine. The environment variable ORDER changes
/// the order. Test processes with the same folder in BEGUN share the tests of a project: each runs the next test that no other has
/// begun.</summary>
public sealed class TestOrder : ITestCollectionOrderer, ITestClassOrderer, ITestMethodOrderer, ITestCaseOrderer
{
    private static readonly string Seed = Environment.GetEnvironmentVariable("ORDER") ?? "";

    private static readonly string? SharedFolder = Environment.GetEnvironmentVariable("BEGUN");

    public IReadOnlyCollection<T> OrderTestCollections<T>(IReadOnlyCollection<T> collections)
        where T : ITestCollection => Shuffle(collections, static one => one.TestCollectionDisplayName);

    public IReadOnlyCollection<T?> OrderTestClasses<T>(IReadOnlyCollection<T?> classes) where T : notnull, ITestClass =>
        Shuffle(classes, static one => one?.TestClassName);

    public IReadOnlyCollection<T?> OrderTestMethods<T>(IReadOnlyCollection<T?> methods) where T : notnull, ITestMethod =>
        Shuffle(methods, static one => one?.MethodName);

    /// <summary>Called when it is a method's turn to run, not before.</summary>
    public IReadOnlyCollection<T> OrderTestCases<T>(IReadOnlyCollection<T> cases) where T : notnull, ITestCase =>
        SharedFolder == null || TryClaim(cases.First().TestMethod!.UniqueID) ? Shuffle(cases, static one => one.TestCaseDisplayName) : [];

    private static bool TryClaim(string method)
    {
        var note = Path.Combine(SharedFolder!, method);
        try
        {
            File.Open(note, FileMode.CreateNew).Dispose();
            return true;
        }
        catch (IOException) when (File.Exists(note))
        {
            return false;
        }
    }

    private static T[] Shuffle<T>(IEnumerable<T> tests, Func<T, string?> name) =>
        [.. tests.OrderBy(test => Convert.ToHexString(SHA256.HashData(Encoding.UTF8.GetBytes(Seed + name(test)))), StringComparer.Ordinal)];
}
