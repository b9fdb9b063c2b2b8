/*
 * Bundles a tiny React page in memory with esbuild, once, and serves it from a local HTTP server
 * until the caller stops it. Every path but the script's gets the same bare HTML, which then asks
 * for the script.
 */
import { once } from 'node:events';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { build } from 'esbuild';

/** Serves a page that does nothing but say "Hello" with React. */
export async function serveEmptyReactPage() {
  const { outputFiles } = await build({
    stdin: {
      contents: `
        import { createElement } from 'react';
        import { createRoot } from 'react-dom/client';
        createRoot(document.getElementById('root')).render(createElement('h1', null, 'Hello'));`,
      resolveDir: import.meta.dirname,
    },
    bundle: true,
    minify: true,
    write: false,
    format: 'esm',
    define: { 'process.env.NODE_ENV': '"production"' },
  });
  const [script] = outputFiles;
  const server = createServer(({ url }, response) => {
    const isScript = url === '/script.js';
    response.writeHead(200, {
      'content-type': isScript ? 'text/javascript' : 'text/html',
      // As for the application's own scripts.
      ...(isScript && { 'cache-control': 'max-age=31536000, immutable' }),
    });
    response.end(isScript ? script?.text : '<div id="root"></div><script type="module" src="script.js"></script>');
  });
  // Port 0 lets the system pick a free port, so the real one can be read from the server only
  // after it listens.
  await once(server.listen(0, '127.0.0.1'), 'listening');
  return { address: `http://127.0.0.1:${(server.address() as AddressInfo).port}/`, stop: () => server.close() };
}
