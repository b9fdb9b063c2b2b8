import { servePages } from '../local/shell/servePages.ts';
import { build } from './build.ts';
import { buildDemo, demoFolder } from './buildDemo.ts';
import { hasDisplay, openApplication } from './openApplication.ts';

await build();
await buildDemo();
const pages = await servePages({ folder: demoFolder });
const application = await openApplication(pages.address, '.data/demo-window');
for (const signal of ['SIGINT', 'SIGTERM', 'SIGHUP'] as const) process.once(signal, () => void application.stop());

if (!hasDisplay) console.log('There is no display: the window stays unseen.');
console.log(`Open ${pages.address} in a browser to see the demo there. Any web server can offer ${demoFolder}/.`);
process.exit(await application.ended);
