/*
 * Plain data holders: a name with an optional type, and two attributes that pair a description
 * with a field or property, or with a method and its event type.
 */
namespace Q7B3.UI;

// Descriptions for authoring tools

public class CodeLinkTarget
{
    public string name = "";
    public Type? valueType;
}

[AttributeUsage(AttributeTargets.Field | AttributeTargets.Property)]
public class UICodeLinkTargetAttribute(string description) : Attribute
{
    public string description = description;
}

[AttributeUsage(AttributeTargets.Method)]
public class UIEventCodeLinkTargetAttribute(UIEventType eventType, string description) : Attribute
{
    public UIEventType eventType = eventType;
    public string description = description;
}
