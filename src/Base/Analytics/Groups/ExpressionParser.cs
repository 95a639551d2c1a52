using System.Globalization;

namespace QuietPieces.Base.Analytics;

/// <summary>
/// Works out a whole number from names, numbers and brackets: "&amp;" takes the smaller of two values, "|" the larger, and the one further left
/// comes first. What is left over behind the expression doesn't count.
/// </summary>
public sealed class ExpressionParser(string input)
{
    private int position;

    /// <summary>Throws a <see cref="FormatException"/> that says what is wrong.</summary>
    public int Parse(IReadOnlyDictionary<string, int> variables)
    {
        int value = Factor(variables);
        while (position < input.Length && input[position] is '&' or '|')
        {
            char sign = input[position++];
            int next = Factor(variables);
            value = sign == '&' ? Math.Min(value, next) : Math.Max(value, next);
        }

        return value;
    }

    private int Factor(IReadOnlyDictionary<string, int> variables)
    {
        SkipSpace();
        if (position == input.Length) throw new FormatException("Unexpected end of expression.");
        char first = input[position];
        int value;
        if (first == '(')
        {
            position++;
            value = Parse(variables);
            if (position == input.Length || input[position] != ')') throw new FormatException("Mismatched parentheses.");
            position++;
        }
        else if (char.IsLetter(first) || first == '_')
        {
            string name = Take(static c => char.IsLetterOrDigit(c) || c == '_');
            value = variables.TryGetValue(name, out int known) ? known : throw new FormatException("Undefined variable: " + name);
        }
        else if (char.IsDigit(first) || first == '-')
        {
            string number = Take(static c => char.IsDigit(c) || c == '-');
            if (!int.TryParse(number, NumberStyles.AllowLeadingSign, CultureInfo.InvariantCulture, out value)) throw new FormatException("Invalid number: " + number);
        }
        else
        {
            throw new FormatException("Invalid character in expression.");
        }

        SkipSpace();
        return value;
    }

    private string Take(Func<char, bool> belongs)
    {
        int start = position;
        while (position < input.Length && belongs(input[position])) position++;
        return input[start..position];
    }

    private void SkipSpace()
    {
        while (position < input.Length && char.IsWhiteSpace(input[position])) position++;
    }
}
