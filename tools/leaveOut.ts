import type { Plugin } from 'vite';

/** Leaves out files that a package always loads and that the application never calls. Whatever calls them fails. */
export const leaveOut = (files: readonly RegExp[]): Plugin => ({
  name: 'leave-out',
  apply: 'build',
  transform(code, module) {
    if (!files.some(file => file.test(module))) return;
    const names = [...code.matchAll(/^export (?:async )?(?:class|const|function) (\w+)/gm), ...namesInList(code)];
    return { code: names.map(([, name]) => `export class ${name} {}`).join('\n'), map: null };
  },
});

const namesInList = (code: string) => (/^export \{([^}]+)\}/m.exec(code)?.[1] ?? '').matchAll(/(\w+)\s*(?:,|$)/g);
