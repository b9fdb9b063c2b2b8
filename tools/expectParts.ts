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
      if (test && !modules.some(id => test.test(id))) this.error(`No file of the application fits ${test}.`);
    }
  },
});
