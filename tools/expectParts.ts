import type { Plugin } from 'vite';

interface Part {
  readonly test?: RegExp;
}

/** Fails the build when the files of a part aren't there any more: a renamed one would drop out in silence. */
export const expectParts = (parts: readonly Part[]): Plugin => ({
  name: 'expect-parts',
  apply: 'build',
  buildEnd(failure) {
    if (failure) return;
    const modules = [...this.getModuleIds()];
    for (const { test } of parts) {
      for (const one of test ? alternativesOf(test) : []) {
        if (!modules.some(id => one.test(id))) this.error(`No file of the application fits ${one}.`);
      }
    }
  },
});

/** `a(b|c)` as `ab` and `ac`: a file that still fits would hide that the other one is gone. */
function alternativesOf(test: RegExp): RegExp[] {
  const [, before, choices, after] = /^(.*)\(([^()]+\|[^()]+)\)(.*)$/.exec(test.source) ?? [];
  return choices ? choices.split('|').map(choice => new RegExp(`${before}${choice}${after}`)) : [test];
}
