import { createServer } from 'vite';

const page = 'ui/kit/index.html';
const hasDisplay = process.platform !== 'linux' || Boolean(process.env.DISPLAY ?? process.env.WAYLAND_DISPLAY);
const server = await createServer({
  configFile: 'vite.config.ts',
  root: 'pages',
  server: { host: '127.0.0.1', open: hasDisplay && page },
});
await server.listen();
console.log(`The kit page: ${new URL(page, server.resolvedUrls?.local[0])}. Ctrl+C ends it.`);
