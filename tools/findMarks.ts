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
  const declared = listDeclarations(file);
  const add = (node: ts.Node, name: string) => marks.push({ name, without: readWithout(node) });

  const visit = (node: ts.Node, owner: string): void => {
    const inner = declared.find(one => one === node)?.name?.getText() ?? owner;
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
      case 'markBeyond': {
        const { elements } = resolve(words[0]!) as ts.ArrayLiteralExpression;
        return void add(first!, `${listWords(elements)} ${placeOf(first!, owner)}`);
      }
      case 'beyondAs':
        for (const field of (first as ts.ObjectLiteralExpression).properties) {
          const said = `${listWords(words.length ? words : [field])} as \`${field.name?.getText()}\``;
          add(field, `${said} ${placeOf(first!, owner)}`);
        }
        return;
      case 'fail':
        if (!words[1]?.getText().includes('isBeyond')) return;
        return void add(first!, `refusal ${listWords([first!])} of ${listAnswering(owner)}`);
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
    const named = declared.find(one => one.name?.getText() === plain.text) as ts.VariableDeclaration;
    return resolve(named.initializer!);
  }

  /** A whole table or procedure is the call that makes it; of a reply only some fields are marked. */
  function describe(marked: ts.Expression, owner: string): string {
    if (ts.isObjectLiteralExpression(marked)) {
      const names = marked.properties.flatMap(one => (one.name ? `\`${one.name.getText()}\`` : []));
      const hasMore = names.length < marked.properties.length;
      return `${names.join(', ')}${hasMore ? ' and more' : ''} ${placeOf(marked, owner)}`;
    }
    const kind = ts.isCallExpression(marked) && kinds[marked.expression.getText()];
    if (!kind) {
      const isPart = ts.isSpreadAssignment(marked.parent.parent);
      return `${isPart ? 'further fields' : 'some entries'} ${placeOf(marked, owner)}`;
    }
    const names = columnsOf.get(owner)?.join(', ');
    const name = columnsOf.has(owner) ? owner : nameOf((marked as ts.CallExpression).arguments[0]!);
    return `${kind} \`${name}\`${names ? ` (${names})` : ''}`;
  }

  /** Where people meet a field: in notices, or in the replies of whatever in this file uses what has it. */
  function placeOf(node: ts.Node, owner: string): string {
    for (let one = node; one !== file; one = one.parent) {
      const name = ts.isPropertyAssignment(one) || ts.isVariableDeclaration(one) ? one.name.getText() : '';
      if (name === 'safe_metadata') return 'within `safe_metadata` of `notifications`';
    }
    const answering = listAnswering(owner);
    return answering ? `in replies of ${answering}` : 'in replies';
  }

  /** What clients call and what uses this piece of the file. */
  function listAnswering(owner: string): string {
    const users = new Set([owner]);
    for (const name of users) {
      for (const one of declared) if (new RegExp(`\\b${name}\\b`).test(one.getText())) users.add(one.name!.getText());
    }
    const names = declared.flatMap(one => (users.has(one.name!.getText()) ? nameAnswerer(one) : []));
    return names.length > 3 ? `${names.slice(0, 3).join(', ')} and others` : names.join(', ');
  }

  visit(file, '');
  return marks;
}

type Declaration = ts.VariableDeclaration | ts.FunctionDeclaration;

/** What stands in a file by a name of its own. */
const listDeclarations = (file: ts.SourceFile): Declaration[] =>
  file.statements.flatMap((one): readonly Declaration[] => {
    if (ts.isVariableStatement(one)) return one.declarationList.declarations;
    return ts.isFunctionDeclaration(one) ? [one] : [];
  });

/** The name by which clients call it, if they do. */
function nameAnswerer(declaration: Declaration): string[] {
  const made = /^(?:beyond\()?(rpc|fn)(?:<\w+>)?\((?:'([^']+)')?/.exec(
    (ts.isVariableDeclaration(declaration) && declaration.initializer?.getText()) || '',
  );
  return made ? [`\`${made[2] ?? declaration.name!.getText()}\``] : [];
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
