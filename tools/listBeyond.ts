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
    if (ts.isPropertyAssignment(node) && node.initializer.getText().endsWith('.beyond')) {
      lines.push(`\`${node.name.getText()}\` of \`${owner}\``);
    }
    if (ts.isCallExpression(node) && node.expression.getText() === 'beyond') {
      lines.push(describe(node.arguments[0]!, owner));
    }
    const isExport = ts.isVariableDeclaration(node) && ts.isSourceFile(node.parent.parent.parent);
    node.forEachChild(child => visit(child, isExport ? node.name.getText() : owner));
  };
  visit(file, '');
  return lines;
}

const kinds: Readonly<Record<string, string>> = { rpc: 'procedure', table: 'table', fn: 'function', topic: 'topic' };

/** A whole table or procedure is the call that makes it; of a reply only some fields are marked. */
function describe(marked: ts.Node, owner: string): string {
  if (ts.isObjectLiteralExpression(marked)) {
    return `in replies: ${marked.properties.map(({ name }) => `\`${name?.getText()}\``).join(', ')}`;
  }
  const kind = ts.isCallExpression(marked) && kinds[marked.expression.getText()];
  const names = args.get(owner)?.join(', ');
  return `${kind || 'also'} \`${owner}\`${names ? ` (${names})` : ''}`;
}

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
