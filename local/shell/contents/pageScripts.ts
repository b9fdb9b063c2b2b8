import { randomUUID } from 'node:crypto';
import { build } from 'esbuild';
import type { PageConditions } from '../page/conditions.ts';

const folder = `${import.meta.dirname}/../page`;
export const binding = 'toHost';
const token = randomUUID();

let bundles: Promise<string[]> | undefined;

/** Begun while Chromium starts, so that the first window doesn't wait for it. */
export function bundlePageScripts(): Promise<string[]> {
  bundles ??= build({
    entryPoints: [`${folder}/pageWorld.ts`, `${folder}/preloadWorld.ts`],
    outdir: folder,
    bundle: true,
    write: false,
    format: 'iife',
    target: 'esnext',
  }).then(({ outputFiles }) => outputFiles.map(file => file.text));
  return bundles;
}

/** What runs at the start of each document: first in the page's own world, then in the preload script's. */
export async function pageScripts(preload: string, process: PageConditions['process']) {
  const conditions: PageConditions = { token, binding, managed: Boolean(globalThis.process.env.DISPLAY), process };
  const [page, isolated] = await bundlePageScripts();
  const opening = `{ const conditions = ${JSON.stringify(conditions)};`;
  return {
    page: `${opening} ${page} }`,
    isolated: `${opening} const preload = (require, module, exports, process) => { ${preload}\n}; ${isolated} }`,
  };
}
