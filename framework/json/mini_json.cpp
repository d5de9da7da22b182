/*
 * Reads JSON text into a JsonValue by recursive descent and writes such values as text. Value asks
 * Next for a token and hands it to Of, which calls Object or Array for a bracket, and these come
 * back to Next for their content; all share the position at_, so it matters which tokens Next has
 * already consumed. Writer appends to one string while it walks the value. FormatJsonForSave works
 * on the characters alone, without parsing, so it also takes malformed text.
 */
#include "framework/json/mini_json.h"

#include <algorithm>

#include "engine/data/json_text.h"
#include "engine/errors/errors.h"
#include "engine/text/format.h"
#include "engine/text/numbers.h"
#include "engine/text/unicode.h"

namespace Ostrel::Nembra::Utilities {

namespace {

enum class Token {
  None,
  CurlyOpen,
  CurlyClose,
  SquaredOpen,
  SquaredClose,
  Colon,
  Comma,
  Text,
  Number,
  True,
  False,
  Null
};

// Works on UTF-16, in which "\u" escapes and texts of other programs are counted.
class Parser {
 public:
  explicit Parser(std::string_view json) : json_(ToUtf16(json)) {}

  JsonValue Value() { return Of(Next()); }

 private:
  bool AtEnd() const { return at_ == json_.size(); }
  char16_t Peek() const {
    if (AtEnd()) throw FormatError("PeekChar_InvalidStream_-1");
    return json_[at_];
  }
  char16_t Take() {
    if (AtEnd()) throw FormatError("NextChar_InvalidStream_-1");
    return json_[at_++];
  }

  std::string Word() {
    const std::size_t end = std::min(json_.find_first_of(u" \t\n\r{}[],:\"", at_), json_.size());
    const std::string word = ToUtf8(std::u16string_view(json_).substr(at_, end - at_));
    at_ = end;
    return word;
  }

  // Consumes closing brackets, commas and words, but not the beginning of a value.
  Token Next() {
    // Called for its exception alone: "[1" ends in a FormatError here, whereas with a blank after
    // the 1 there is still a character to look at, and the end found below gives None.
    Peek();
    at_ = std::min(json_.find_first_not_of(u" \t\n\r", at_), json_.size());
    if (AtEnd()) return Token::None;
    switch (const char16_t c = Peek()) {
      case '{': return Token::CurlyOpen;
      case '[': return Token::SquaredOpen;
      case '}': return ++at_, Token::CurlyClose;
      case ']': return ++at_, Token::SquaredClose;
      case ',': return ++at_, Token::Comma;
      case ':': return Token::Colon;
      case '"': return Token::Text;
      default:
        if (c == '-' || (c >= '0' && c <= '9')) return Token::Number;
    }
    // Blanks and delimiters are handled above, so the word has at least one character and at_
    // moves on.
    const std::string word = Word();
    return word == "true" ? Token::True : word == "false" ? Token::False : word == "null" ? Token::Null : Token::None;
  }

  JsonValue Of(Token token) {
    switch (token) {
      case Token::Text: return Text();
      case Token::Number: return Number();
      case Token::CurlyOpen: return Nested(&Parser::Object);
      case Token::SquaredOpen: return Nested(&Parser::Array);
      case Token::True: return true;
      case Token::False: return false;
      case Token::Colon: ++at_; return nullptr;  // a misplaced colon is skipped: otherwise an array would never end
      // A comma in place of a value is already consumed and counts as null: {"a":,"b":1} gives
      // null for a and 1 for b.
      default: return nullptr;
    }
  }

  JsonValue Nested(JsonValue (Parser::*read)()) {
    // Each level of brackets is a further recursion, so this limit bounds the use of the stack.
    if (++depth_ > DeepestJson) throw FormatError("The JSON text nests too deep.");
    ++at_;  // the bracket
    JsonValue value = (this->*read)();
    --depth_;
    return value;
  }

  JsonValue Object() {
    JsonDictionary object;
    while (true) {
      const Token token = Next();
      if (token == Token::None) return nullptr;
      if (token == Token::Comma) continue;
      if (token == Token::CurlyClose) return object;
      const std::string name = Text();
      // One missing colon makes the whole object null, not just this entry: {"a" 1} gives null.
      if (Next() != Token::Colon) return nullptr;
      ++at_;
      // Set replaces, so the last of several equal names counts: {"a":1,"a":2} gives 2 for a.
      object.Set(name, Value());
    }
  }

  JsonValue Array() {
    JsonList list;
    while (true) {
      const Token token = Next();
      // An unknown word gives None too, so [1, x] becomes null as a whole.
      if (token == Token::None) return nullptr;
      // Commas are merely skipped: [1,,2] and [1 2] both give two elements.
      if (token == Token::Comma) continue;
      if (token == Token::SquaredClose) return list;
      list.push_back(Of(token));
    }
  }

  std::string Text() {
    std::u16string text;
    Take();  // the opening quotation mark
    while (!AtEnd()) {
      char16_t c = Take();
      if (c == '"') break;
      if (c != '\\') {
        text += c;
        continue;
      }
      if (AtEnd()) break;
      switch (c = Take()) {
        case '"':
        case '\\':
        case '/': text += c; break;
        case 'b': text += '\b'; break;
        case 'f': text += '\f'; break;
        case 'n': text += '\n'; break;
        case 'r': text += '\r'; break;
        case 't': text += '\t'; break;
        case 'u': text += Escaped(); break;
        default: break;  // unknown escapes are dropped with their backslash
      }
    }
    return ToUtf8(text);
  }

  // Takes four hexadecimal digits of either case, as | 0x20 turns A to F into a to f. For 00e9,
  // unit runs through 0, 0, 14 and 14 * 16 + 9 = 233.
  char16_t Escaped() {
    unsigned unit = 0;
    for (int i = 0; i < 4; ++i) {
      const char16_t c = Take();
      const bool letter = (c | 0x20) >= 'a' && (c | 0x20) <= 'f';
      if (!letter && (c < '0' || c > '9')) throw FormatError("A \\u escape in the JSON text is not hexadecimal.");
      unit = unit * 16 + (letter ? (c | 0x20) - 'a' + 10 : c - '0');
    }
    return static_cast<char16_t>(unit);
  }

  // Words that are no number, and numbers that fit no type, count as 0.
  JsonValue Number() {
    const std::string word = Word();
    if (word.find_first_of(".eE") != word.npos) return ParseNumber<double>(word).value_or(0);
    // The signed type goes first, so 9223372036854775807 is signed, and 9223372036854775808, which
    // no longer fits, is read as unsigned below.
    if (const auto whole = ParseNumber<std::int64_t>(word)) return *whole;
    return ParseNumber<std::uint64_t>(word).value_or(0);
  }

  std::u16string json_;
  std::size_t at_ = 0;
  int depth_ = 0;
};

class Writer {
 public:
  explicit Writer(bool format) : format_(format) {}

  std::string Text;

  void Write(const JsonValue& value) {
    std::visit([this](const auto& content) { Add(content); }, value.Get());
  }

 private:
  void Add(std::nullptr_t) { Text += "null"; }
  void Add(bool value) { Text += value ? "true" : "false"; }
  template <class Number>
  requires std::is_arithmetic_v<Number>
  void Add(Number value) { Text += Format("{0}", value); }

  void Add(const std::string& value) {
    Text += '"';
    for (const char16_t unit : ToUtf16(value)) {
      // The two strings run in parallel: a line break is at index 4 of the first, and index 4 of
      // the second is n.
      static constexpr std::string_view Escaped = "\"\\\b\f\n\r\t", Letters = "\"\\bfnrt";
      // Without the test for 128 the cast could cut a unit down to a character that needs an
      // escape: U+0122 would become the quotation mark 0x22.
      const std::size_t escape = unit < 128 ? Escaped.find(static_cast<char>(unit)) : Escaped.npos;
      if (escape != Escaped.npos) {
        Text += {'\\', Letters[escape]};
      } else if (unit >= 32 && unit <= 126) {
        Text += static_cast<char>(unit);
      } else {
        Text += "\\u";
        for (int shift = 12; shift >= 0; shift -= 4) Text += "0123456789abcdef"[unit >> shift & 15];
      }
    }
    Text += '"';
  }

  void Add(const JsonDictionary& dictionary) {
    Indent();
    Text += '{';
    EndLine();
    ++depth_;
    int left = dictionary.Count();
    for (const auto& [name, value] : dictionary) {
      Indent();
      Add(name);
      Text += format_ ? ": " : ":";
      Write(value);
      if (--left > 0) Text += ',';
      EndLine();
    }
    Close('}');
  }

  void Add(const JsonList& list) {
    Text += '[';
    EndLine();
    ++depth_;
    for (const JsonValue& value : list) {
      Indent();
      Write(value);
      // Compares addresses, as an element may have the same value as the last one, as in [1,1].
      if (&value != &list.back()) Text += ',';
      EndLine();
    }
    Close(']');
  }

  void Close(char bracket) {
    --depth_;
    Indent();
    Text += bracket;
    EndLine();
  }
  void Indent() {
    if (format_) Text.append(2 * depth_, ' ');
  }
  void EndLine() {
    if (format_) Text += '\n';
  }

  bool format_;
  int depth_ = 0;
};

}  // namespace

JsonValue Json::Deserialize(std::string_view json) { return Parser(json).Value(); }

std::string Json::Serialize(const JsonValue& value, bool format) {
  Writer writer(format);
  writer.Write(value);
  return std::move(writer.Text);
}

std::string toJson(const JsonValue& value, bool format) { return Json::Serialize(value, format); }

template <class T>
static std::optional<T> Cast(const JsonValue& value, const char* wanted) {
  if (value.IsNull()) return {};
  if (const T* content = value.As<T>()) return *content;
  throw InvalidCast(std::string("The JSON text holds no ") + wanted + ".");
}
std::optional<JsonDictionary> dictionaryFromJson(std::string_view json) {
  return Cast<JsonDictionary>(Json::Deserialize(json), "object");
}
std::optional<JsonList> listFromJson(std::string_view json) { return Cast<JsonList>(Json::Deserialize(json), "list"); }

// Tracks the bracket depth and indents by two blanks a level: {"a":[1]} becomes five lines,
// indented by 0, 2, 4, 2 and 0 blanks, with a line break at the end.
std::string JsonHelper::FormatJsonForSave(std::string_view json) {
  std::string text;
  int depth = 0;
  // Unmatched closing brackets make depth negative, which without max would turn into a huge count
  // of blanks.
  const auto breakLine = [&] { text.append(1, '\n').append(2 * std::max(depth, 0), ' '); };
  for (std::size_t i = 0; i < json.size(); ++i) {
    switch (const char c = json[i]) {
      case '"': {
        // A text is copied whole, so that its commas, blanks and brackets change nothing. A
        // backslash skips two characters, so \" does not end it.
        std::size_t end = i + 1;
        while (end < json.size() && json[end] != '"') end += json[end] == '\\' ? 2 : 1;
        text += json.substr(i, end + 1 - i);
        i = end;
        break;
      }
      case ' ': break;
      case ',':
        text += c;
        breakLine();
        break;
      case '[':
      case '{':
        text += c;
        ++depth;
        breakLine();
        break;
      case ']':
        --depth;
        if (i > 0 && json[i - 1] != '\n') breakLine();
        text += c;
        break;
      case '}':
        --depth;
        breakLine();
        text += c;
        if (i + 1 == json.size() || json[i + 1] != ',') text += '\n';
        break;
      default: text += c;
    }
  }
  return text;
}

}  // namespace Ostrel::Nembra::Utilities
