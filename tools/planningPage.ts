import react from '@vitejs/plugin-react';
import type { InlineConfig, Plugin } from 'vite';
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
  plugins: [react(), iconDrawings(), fewTexts(), plainTags()],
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

/** Of the application's texts it takes those that widgets say, and not all of them in ten languages. */
function fewTexts(): Plugin {
  const all = "'./*/{*,running/*}.ts'";
  return {
    name: 'few-texts',
    enforce: 'pre',
    transform(code, module) {
      if (!module.endsWith('/locales/translations.ts')) return;
      if (!code.includes(all)) throw new Error('The texts of the application load in another way now.');
      return code.replace(all, "'./*/{auth,common}.ts'");
    },
  };
}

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
