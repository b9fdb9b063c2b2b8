import type { Plugin } from 'vite';

/** Of the application's texts a small page takes the `wanted` files, and not all of them in ten languages. */
export function fewTexts(wanted: string): Plugin {
  const all = "'./*/{*,running/*}.ts'";
  return {
    name: 'few-texts',
    enforce: 'pre',
    transform(code, module) {
      if (!module.endsWith('/locales/translations.ts')) return;
      if (!code.includes(all)) throw new Error('The texts of the application load in another way now.');
      return code.replace(all, `'${wanted}'`);
    },
  };
}
