namespace GameTool;

/// <summary>Finds types by their short names: those of the tools, and of the assemblies that were added. Of two with one name the first counts.</summary>
public class ReflectionManager : Singleton<ReflectionManager>
{
    readonly Dictionary<string, Type> m_ClassFindMap = [];
    readonly List<Type> m_ClassList = [];
    bool m_bIsInit;

    public ReflectionManager() => CheckInit();

    public void CheckInit()
    {
        if (!m_bIsInit) AddSearchAssembly(typeof(ReflectionManager));
        m_bIsInit = true;
    }

    public void AddSearchAssembly(Type targetAssemblyType)
    {
        foreach (Type type in targetAssemblyType.Assembly.GetTypes().Except(m_ClassList).ToArray())
        {
            m_ClassList.Add(type);
            m_ClassFindMap.TryAdd(type.Name, type);
        }
    }

    public Type? GetTypeByName(string name) => m_ClassFindMap.GetValueOrDefault(name);

    /// <summary>For a class those directly below it; for an interface all that implement it and can be made.</summary>
    public List<Type> GetTypeByBase(Type baseType) =>
        m_ClassList.FindAll(type => type.BaseType == baseType || (baseType.IsInterface && !type.IsAbstract && type.IsAssignableTo(baseType)));

    public Type[] GetTypeOfAction(string actionPrefix) => [.. m_ClassFindMap.Values.Where(type => type.Name.StartsWith(actionPrefix, StringComparison.Ordinal))];

    public object? GetInstanceOfActionName(string name) => GetTypeByName(name) is { } type ? Activator.CreateInstance(type) : null;
}
