import react from '@vitejs/plugin-react';
import type { InlineConfig, Plugin } from 'vite';
import { fewTexts } from './fewTexts.ts';
import { iconDrawings } from './iconDrawings.ts';

/**
 * The planning page as one script and one style sheet beside it. People open it from their disk, where browsers load
 * neither modules nor anything else that a script asks for later.
 */
export const planningPage: InlineConfig = {
  configFile: false,
  logLevel: 'warn',
  root: 'ops-center',
  base: './',
  publicDir: false,
  plugins: [react(), iconDrawings(), fewTexts('./*/{auth,common}.ts'), plainTags()],
  build: {
    outDir: '../dist/ops-center',
    emptyOutDir: true,
    target: 'chrome146',
    cssCodeSplit: false,
    modulePreload: false,
    chunkSizeWarningLimit: 4000,
    rolldownOptions: { checks: { emptyImportMeta: false }, output: { format: 'iife', codeSplitting: false } },
  },
};

function plainTags(): Plugin {
  return {
    name: 'plain-tags',
    transformIndexHtml: {
      order: 'post',
      handler: html =>
        html.replace('<script type="module" crossorigin', '<script defer').replaceAll(' crossorigin', ''),
    },
  };
}
