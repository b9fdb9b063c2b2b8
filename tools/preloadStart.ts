import type { HtmlTagDescriptor, Plugin } from 'vite';

const firstFont = /latin-wght.*\.woff2$/;

/** Has the browser fetch at once what the first screen needs, and not only when a script or a style asks for it. */
export const preloadStart = (): Plugin => ({
  name: 'preload-start',
  apply: 'build',
  transformIndexHtml: {
    order: 'post',
    handler(html, { bundle = {} }) {
      const files = Object.values(bundle);
      const application = files.find(
        file => file.type === 'chunk' && file.facadeModuleId?.endsWith('/app/start/App.tsx'),
      );
      const scripts = new Set([application?.fileName ?? '']);
      const styles = new Set<string>();
      // A set also visits what is added on the way.
      for (const name of scripts) {
        const script = bundle[name];
        if (script?.type !== 'chunk') throw new Error('The build has no script that shows the application.');
        for (const imported of script.imports) scripts.add(imported);
        for (const style of script.viteMetadata?.importedCss ?? []) styles.add(style);
      }
      const link = (file: string, attrs: HtmlTagDescriptor['attrs']): HtmlTagDescriptor => ({
        tag: 'link',
        attrs: { ...attrs, crossorigin: true, href: `./${file}` },
        injectTo: 'head',
      });
      const isMissing = (file: string) => !html.includes(file);
      return [
        ...[...scripts].filter(isMissing).map(script => link(script, { rel: 'modulepreload' })),
        ...[...styles].filter(isMissing).map(style => link(style, { rel: 'stylesheet' })),
        ...files
          .filter(({ fileName }) => firstFont.test(fileName))
          .map(({ fileName }) => link(fileName, { rel: 'preload', as: 'font', type: 'font/woff2' })),
      ];
    },
  },
});
