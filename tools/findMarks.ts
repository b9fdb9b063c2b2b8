import ts from 'typescript';

export interface Mark {
  /** What the hosted backend may lack, by the names that go over the wire. */
  readonly name: string;
  /** What people meet then, as the comment beside the mark says it. */
  readonly without: string | undefined;
}

const kinds: Readonly<Record<string, string>> = {
  rpc: 'procedure',
  table: 'table',
  fn: 'function',
  topic: 'topic',
  bucket: 'bucket',
};

/** All that a module marks. `columnsOf` are the columns of its tables and the arguments of its procedures, by their names. */
export function findMarks(file: ts.SourceFile, columnsOf: ReadonlyMap<string, readonly string[]>): Mark[] {
  const marks: Mark[] = [];
  const add = (node: ts.Node, name: string) => marks.push({ name, without: readWithout(node) });

  const visit = (node: ts.Node, owner: string): void => {
    const isExport = ts.isVariableDeclaration(node) && ts.isSourceFile(node.parent.parent.parent);
    const inner = isExport ? node.name.getText() : owner;
    if (ts.isPropertyAssignment(node)) visitColumn(node, owner);
    if (ts.isCallExpression(node)) visitCall(node, owner);
    node.forEachChild(child => visit(child, inner));
  };

  /** Columns and arguments can stand in a record of their own, beside the table or the procedure that has them. */
  const holderOf = (owner: string, name: string) => {
    const holders = [...columnsOf].filter(([, names]) => names.includes(name)).map(([holder]) => holder);
    return columnsOf.has(owner) ? owner : (holders.find(one => file.text.includes(`export const ${one} =`)) ?? owner);
  };

  function visitColumn(node: ts.PropertyAssignment, owner: string): void {
    const name = node.name.getText();
    const made = node.initializer;
    const column = `\`${name}\` of \`${holderOf(owner, name)}\``;
    if (made.getText().endsWith('.beyond')) add(node, column);
    if (!ts.isCallExpression(made) || !ts.isPropertyAccessExpression(made.expression)) return;
    const [first] = made.arguments;
    if (made.expression.name.text === 'beyondAs') add(node, `${listWords(made.arguments)} as ${column}`);
    if (made.expression.name.text === 'beyondIn') addFields(first!, `within ${column}`);
  }

  function visitCall({ expression, arguments: [first, ...words] }: ts.CallExpression, owner: string): void {
    switch (expression.getText()) {
      case 'beyond':
        return void add(first!, describe(first!, owner));
      case 'markBeyond':
        return void add(first!, `in replies: ${listWords((resolve(words[0]!) as ts.ArrayLiteralExpression).elements)}`);
      case 'beyondAs':
        for (const field of (first as ts.ObjectLiteralExpression).properties) {
          add(field, `in replies: ${listWords(words.length ? words : [field])} as \`${field.name?.getText()}\``);
        }
        return;
      case 'fail':
        if (!words[1]?.getText().includes('isBeyond')) return;
        return void add(first!, `refusal ${listWords([first!])} of \`${owner}\``);
      case 'fn': {
        const options = words[1] && (resolve(words[1]) as ts.ObjectLiteralExpression).properties;
        const extra = options?.find(option => option.name?.getText() === 'beyondIn');
        if (extra && ts.isPropertyAssignment(extra))
          addFields(extra.initializer, `within the body of \`${nameOf(first!)}\``);
      }
    }
  }

  /** A record of marks: fields, words in one, or fields of a record in it. */
  function addFields(record: ts.Expression, place: string): void {
    for (const field of (resolve(record) as ts.ObjectLiteralExpression).properties) {
      if (!ts.isPropertyAssignment(field)) continue;
      const name = `\`${field.name.getText()}\``;
      const held = field.initializer;
      if (ts.isObjectLiteralExpression(held)) addFields(held, `within ${name} ${place}`);
      else if (ts.isArrayLiteralExpression(held)) add(field, `${listWords(held.elements)} as ${name} ${place}`);
      else add(field, `${name} ${place}`);
    }
  }

  function resolve(node: ts.Expression): ts.Expression {
    const plain = ts.isAsExpression(node) ? node.expression : node;
    if (!ts.isIdentifier(plain)) return plain;
    const declared = file.statements.flatMap(one =>
      ts.isVariableStatement(one) ? one.declarationList.declarations : [],
    );
    return resolve(declared.find(one => one.name.getText() === plain.text)!.initializer!);
  }

  /** A whole table or procedure is the call that makes it; of a reply only some fields are marked. */
  function describe(marked: ts.Expression, owner: string): string {
    if (ts.isObjectLiteralExpression(marked)) {
      const names = marked.properties.map(one =>
        ts.isSpreadAssignment(one) ? `all of \`${one.expression.getText()}\`` : `\`${one.name?.getText()}\``,
      );
      return `in replies: ${names.join(', ')}`;
    }
    const kind = ts.isCallExpression(marked) && kinds[marked.expression.getText()];
    if (!kind) return `in replies: some of \`${marked.getText()}\`, as a whole`;
    const names = columnsOf.get(owner)?.join(', ');
    const name = columnsOf.has(owner) ? owner : nameOf((marked as ts.CallExpression).arguments[0]!);
    return `${kind} \`${name}\`${names ? ` (${names})` : ''}`;
  }

  visit(file, '');
  return marks;
}

/** Functions, topics and buckets carry their own. */
const nameOf = (text: ts.Expression) => text.getText().slice(1, -1);

/** The texts and patterns in these pieces of the source. */
function listWords(nodes: readonly ts.Node[]): string {
  const words: string[] = [];
  const visit = (node: ts.Node): void => {
    if (ts.isStringLiteral(node) || ts.isRegularExpressionLiteral(node)) words.push(`\`${node.text}\``);
    node.forEachChild(visit);
  };
  nodes.forEach(visit);
  return words.join(', ');
}

/** The sentence that begins "Without it" or "Without them" in the nearest comment above. */
function readWithout(node: ts.Node): string | undefined {
  const { text } = node.getSourceFile();
  for (let one = node; !ts.isSourceFile(one); one = one.parent) {
    const comments = ts.getLeadingCommentRanges(text, one.getFullStart()) ?? [];
    const said = comments
      .map(({ pos, end }) => text.slice(pos, end).replaceAll(/^\/[/*]+\s*|\s*\n\s*\*\s*/g, ' '))
      .join('')
      .replaceAll(/\s+/g, ' ');
    const [sentence] = /\bWithout (?:it|them)\b.*?\.(?=\s|$)/.exec(said) ?? [];
    if (sentence) return sentence;
  }
  return undefined;
}
