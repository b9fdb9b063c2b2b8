/** The first window only opens the others: of an application window a popup has neither tabs nor address bar. */
const anchorPage = 'data:text/html,<title>Starting</title>';

/** Pages in this shell obey the host alone, so Chromium's own questions and economies stay out of the way. */
const disabledFeatures = [
  'CalculateNativeWinOcclusion',
  'DialMediaRouteProvider',
  'LocalNetworkAccessChecks',
  'LocalNetworkAccessChecksWebSockets',
  'MediaRouter',
  'SpareRendererForSitePerProcess',
  'Translate',
];

/** Journeys start hundreds of these: each process less makes them quicker. */
const unseen = [
  '--headless',
  '--screen-info={1920x1080 workAreaBottom=40}',
  '--in-process-gpu',
  '--enable-features=NetworkServiceInProcess2',
  '--disable-breakpad',
  '--disable-crash-reporter',
];

export function chromiumFlags(folder: string, hostSwitches: string[]): string[] {
  const ofHost = hostSwitches.find(flag => flag.startsWith('--disable-features='))?.split('=')[1];
  const { DISPLAY: display, SHELL_STILL: isStill } = process.env;
  return [
    '--remote-debugging-pipe',
    '--remote-debugging-port=0',
    `--user-data-dir=${folder}`,
    ...(display ? ['--ozone-platform=x11'] : unseen),
    ...(isStill ? ['--force-prefers-reduced-motion'] : []),
    ...(process.getuid?.() === 0 ? ['--no-sandbox'] : []),
    '--no-first-run',
    '--no-default-browser-check',
    '--password-store=basic',
    '--allow-file-access-from-files',
    '--disable-popup-blocking',
    '--disable-background-networking',
    '--disable-component-update',
    '--disable-default-apps',
    '--disable-extensions',
    '--disable-sync',
    '--disable-backgrounding-occluded-windows',
    '--disable-background-timer-throttling',
    '--disable-renderer-backgrounding',
    // Without a network people on one machine still hear each other.
    '--allow-loopback-in-peer-connection',
    '--use-fake-device-for-media-stream',
    '--use-fake-ui-for-media-stream',
    ...hostSwitches.filter(flag => !flag.startsWith('--disable-features=')),
    `--disable-features=${[...disabledFeatures, ...(ofHost ? [ofHost] : [])].join()}`,
    `--app=${anchorPage}`,
  ];
}
