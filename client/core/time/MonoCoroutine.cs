namespace VTPublic;

/// <summary>Hosts the tasks of code that is no component itself.</summary>
public class MonoCoroutine : MonoSingleton<MonoCoroutine> { }
