using System.Collections.Immutable;
using Microsoft.CodeAnalysis;
using Microsoft.CodeAnalysis.Diagnostics;
using Microsoft.CodeAnalysis.Operations;

/// <summary>
/// Finds null tests that let destroyed engine objects through: C# asks the operators of the class
/// for == and !=, but not for ?. ?? ??= "is null" and "is { }". What a method or property marks as living passes.
/// </summary>
[DiagnosticAnalyzer(LanguageNames.CSharp)]
public sealed class NullOfDestroyed : DiagnosticAnalyzer
{
    static readonly DiagnosticDescriptor Rule = new("ENG001", "Null test misses destroyed objects",
        "'{0}' may be destroyed, which this null test does not see: ask '{0}.Living()', or use == null or != null", "Engine", DiagnosticSeverity.Warning, isEnabledByDefault: true);

    public override ImmutableArray<DiagnosticDescriptor> SupportedDiagnostics => ImmutableArray.Create(Rule);

    public override void Initialize(AnalysisContext context)
    {
        context.EnableConcurrentExecution();
        context.ConfigureGeneratedCodeAnalysis(GeneratedCodeAnalysisFlags.None);
        context.RegisterOperationAction(Check, OperationKind.ConditionalAccess, OperationKind.Coalesce, OperationKind.CoalesceAssignment, OperationKind.IsPattern);
    }

    static void Check(OperationAnalysisContext context)
    {
        IOperation? tested = context.Operation switch
        {
            IConditionalAccessOperation access => access.Operation,
            ICoalesceOperation coalesce => coalesce.Value,
            ICoalesceAssignmentOperation assignment => assignment.Target,
            IIsPatternOperation test when IsNullTest(test.Pattern) => test.Value,
            _ => null,
        };
        if (tested?.Type is { } type && IsEngineObject(type) && !IsLiving(tested))
            context.ReportDiagnostic(Diagnostic.Create(Rule, tested.Syntax.GetLocation(), tested.Syntax));
    }

    /// <summary>Whether it comes from a method or property that says so of its answer, or goes when a living object goes.</summary>
    static bool IsLiving(IOperation tested) => tested switch
    {
        IInvocationOperation call => IsMarked(call.TargetMethod.GetReturnTypeAttributes()),
        IPropertyReferenceOperation { Property.Name: "Owner" or "Transform", Instance: { } part } => IsLiving(part),
        IPropertyReferenceOperation reference => IsMarked(reference.Property.GetAttributes()),
        IConversionOperation cast => IsLiving(cast.Operand),
        IConditionalAccessOperation access => IsLiving(access.WhenNotNull),
        IConditionalAccessInstanceOperation => true,    // the left side of its ?. is looked at by itself
        _ => false,
    };

    static bool IsMarked(ImmutableArray<AttributeData> attributes) => attributes.Any(attribute => attribute.AttributeClass?.Name == "LivingAttribute");

    /// <summary>"is null", "is { }" and their opposites. A pattern that asks for a derived type has another purpose.</summary>
    static bool IsNullTest(IPatternOperation pattern) => pattern switch
    {
        INegatedPatternOperation not => IsNullTest(not.Pattern),
        IConstantPatternOperation => true,
        IRecursivePatternOperation any => SymbolEqualityComparer.Default.Equals(any.MatchedType, any.InputType),
        _ => false,
    };

    static bool IsEngineObject(ITypeSymbol type)
    {
        if (type is ITypeParameterSymbol parameter) return parameter.ConstraintTypes.Any(IsEngineObject);

        for (ITypeSymbol? t = type; t != null; t = t.BaseType)
            if (t.Name == "EngineObject" && t.ContainingNamespace.Name == "Engine") return true;
        return false;
    }
}
