import { readdirSync, readFileSync } from 'node:fs';
import { join } from 'node:path';
import ts from 'typescript';
import { loadModules } from '../local/backend/core/loadModules.ts';

const folder = 'local/backend/modules';

/** By the names of their exports. */
const args = new Map<string, string[]>();
for (const one of await loadModules(folder)) {
  if (one.kind === 'procedure') args.set(one.name, Object.keys(one.args));
  if (one.kind === 'table') args.set(one.name, Object.keys(one.columns));
}

function listMarked(path: string): string[] {
  const file = ts.createSourceFile(path, readFileSync(join(folder, path), 'utf8'), ts.ScriptTarget.Latest, true);
  const lines: string[] = [];
  const visit = (node: ts.Node, owner: string): void => {
    if (ts.isPropertyAssignment(node)) {
      const name = node.name.getText();
      const made = node.initializer.getText();
      const values = /\.beyondAs\((.*)\)$/s.exec(made)?.[1]?.match(/\w+/g);
      if (made.endsWith('.beyond')) lines.push(`\`${name}\` of \`${holderOf(file, owner, name)}\``);
      if (values) lines.push(`\`${values.join('`, `')}\` as \`${name}\` of \`${holderOf(file, owner, name)}\``);
    }
    if (ts.isCallExpression(node) && node.expression.getText() === 'beyond') {
      lines.push(describe(node.arguments[0]!, owner));
    }
    if (ts.isCallExpression(node) && node.expression.getText() === 'beyondAs') {
      lines.push(...listWords(node.arguments[0]!));
    }
    const isExport = ts.isVariableDeclaration(node) && ts.isSourceFile(node.parent.parent.parent);
    node.forEachChild(child => visit(child, isExport ? node.name.getText() : owner));
  };
  visit(file, '');
  return lines;
}

/** Columns and arguments can stand in a record of their own, beside the table or the procedure that has them. */
function holderOf(file: ts.SourceFile, owner: string, name: string): string {
  const holders = [...args].filter(([, names]) => names.includes(name)).map(([holder]) => holder);
  return args.has(owner) ? owner : (holders.find(one => file.text.includes(`export const ${one} =`)) ?? owner);
}

const kinds: Readonly<Record<string, string>> = {
  rpc: 'procedure',
  table: 'table',
  fn: 'function',
  topic: 'topic',
  bucket: 'bucket',
};

/** A whole table or procedure is the call that makes it; of a reply only some fields are marked. */
function describe(marked: ts.Node, owner: string): string {
  if (ts.isObjectLiteralExpression(marked)) {
    return `in replies: ${marked.properties.map(({ name }) => `\`${name?.getText()}\``).join(', ')}`;
  }
  if (!owner) return `in replies: some of \`${marked.getText()}\`, as a whole`;
  const kind = ts.isCallExpression(marked) && kinds[marked.expression.getText()];
  const names = args.get(owner)?.join(', ');
  return `${kind || 'also'} \`${owner}\`${names ? ` (${names})` : ''}`;
}

/** Each field with the words that it may hold. */
const listWords = (marked: ts.Node): string[] =>
  ts.isObjectLiteralExpression(marked)
    ? marked.properties.map(one => {
        const words = one.getText().match(/(?<=')\w+(?=')/g) ?? [];
        return `in replies: \`${words.join('`, `')}\` as \`${one.name?.getText()}\``;
      })
    : [];

const sections = readdirSync(folder, { recursive: true, encoding: 'utf8' })
  .filter(path => /(?<!\.test)\.ts$/.test(path))
  .sort()
  .map(path => ({ path, marked: listMarked(path) }))
  .filter(({ marked }) => marked.length > 0)
  .map(({ path, marked }) => `\n## ${path}\n\n${marked.map(line => `- ${line}`).join('\n')}`);
console.log(`# What goes beyond the agreement with the hosted backend

The application is whole without any of it. Whoever runs that backend can bring it under these names, in the form that
the files below \`${folder}/\` give it, and people get what hangs on it.`);
for (const section of sections) console.log(section);
