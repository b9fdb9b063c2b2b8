import type { HtmlTagDescriptor, Plugin } from 'vite';

const firstFont = /latin-wght.*\.woff2$/;

/** Has the browser fetch at once what the first screen needs, and not only when a script or a style asks for it. */
export const preloadStart = (): Plugin => ({
  name: 'preload-start',
  apply: 'build',
  transformIndexHtml: {
    order: 'post',
    handler(_html, { bundle = {} }) {
      const link = (file: string, attrs: HtmlTagDescriptor['attrs']): HtmlTagDescriptor => ({
        tag: 'link',
        attrs: { ...attrs, crossorigin: true, href: `./${file}` },
        injectTo: 'head',
      });
      return Object.values(bundle).flatMap(file => {
        if (firstFont.test(file.fileName)) {
          return link(file.fileName, { rel: 'preload', as: 'font', type: 'font/woff2' });
        }
        if (file.type !== 'chunk' || !file.facadeModuleId?.endsWith('/app/start/App.tsx')) return [];
        const styles = [...(file.viteMetadata?.importedCss ?? [])];
        return [
          link(file.fileName, { rel: 'modulepreload' }),
          ...styles.map(style => link(style, { rel: 'stylesheet' })),
        ];
      });
    },
  },
});
