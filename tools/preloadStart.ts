import type { HtmlTagDescriptor, Plugin } from 'vite';

const firstFont = /latin-wght.*\.woff2$/;

/**
 * Has the browser fetch at once what the first screen needs, and not only when a script or a style asks for it. Pages that
 * run from files fetch their font in another way than those of a server, and would fetch it twice.
 */
export const preloadStart = ({ runsFromFiles }: { runsFromFiles: boolean }): Plugin => ({
  name: 'preload-start',
  apply: 'build',
  transformIndexHtml: {
    order: 'post',
    handler(html, { bundle = {} }) {
      const scripts = new Set<string>();
      const styles = new Set<string>();
      /** What a script imports comes before it, as its styles may overrule theirs. */
      function visit(name: string): void {
        const script = bundle[name];
        if (script?.type !== 'chunk' || scripts.has(name)) return;
        scripts.add(name);
        script.imports.forEach(visit);
        for (const style of script.viteMetadata?.importedCss ?? []) styles.add(style);
      }
      const files = Object.values(bundle);
      const findScriptOf = (module: string) =>
        files.find(file => file.type === 'chunk' && file.moduleIds.some(id => id.endsWith(module)));
      const application = findScriptOf('/app/start/DesktopApp.tsx');
      if (!application) throw new Error('The build has no script that shows the application.');
      visit(application.fileName);
      const workspace = findScriptOf('/app/start/SignedIn.tsx');
      if (!workspace || scripts.has(workspace.fileName)) {
        throw new Error('The first screen would wait for the workspace: its scripts are no longer apart.');
      }

      const link = (file: string, attrs: HtmlTagDescriptor['attrs']): HtmlTagDescriptor => ({
        tag: 'link',
        attrs: { crossorigin: true, ...attrs, href: `./${file}` },
        injectTo: 'head',
      });
      const isMissing = (file: string) => !html.includes(file);
      return [
        ...[...scripts].filter(isMissing).map(script => link(script, { rel: 'modulepreload' })),
        ...[...styles].filter(isMissing).map(style => link(style, { rel: 'stylesheet' })),
        ...files
          .filter(({ fileName }) => firstFont.test(fileName))
          .map(({ fileName }) =>
            link(fileName, { rel: 'preload', as: 'font', type: 'font/woff2', crossorigin: !runsFromFiles }),
          ),
      ];
    },
  },
});
