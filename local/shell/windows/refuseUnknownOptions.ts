import type { BrowserWindowConstructorOptions, WebPreferences } from 'electron';
import { gap } from '../namedGaps.ts';

/** Some only matter where a real desktop shows them. */
const windowOptions = new Set<keyof BrowserWindowConstructorOptions>([
  'width',
  'height',
  'x',
  'y',
  'minWidth',
  'minHeight',
  'maxWidth',
  'maxHeight',
  'show',
  'title',
  'icon',
  'backgroundColor',
  'transparent',
  'opacity',
  'frame',
  'hasShadow',
  'autoHideMenuBar',
  'skipTaskbar',
  'alwaysOnTop',
  'focusable',
  'fullscreen',
  'fullscreenable',
  'resizable',
  'maximizable',
  'minimizable',
  'webPreferences',
] as const);

/** Pages here are always as safe as this. */
const fixedPreferences: WebPreferences = {
  allowRunningInsecureContent: false,
  contextIsolation: true,
  nodeIntegration: false,
  nodeIntegrationInSubFrames: false,
  nodeIntegrationInWorker: false,
  sandbox: true,
  webSecurity: true,
  webviewTag: false,
};
const freePreferences = new Set<string>([
  'preload',
  'additionalArguments',
  'devTools',
  'spellcheck',
  'focusOnNavigation',
]);

export function refuseUnknownOptions({ webPreferences = {}, ...options }: BrowserWindowConstructorOptions) {
  for (const name of Object.keys(options)) {
    if (!windowOptions.has(name as keyof BrowserWindowConstructorOptions)) gap(`BrowserWindow's option ${name}`);
  }
  for (const [name, value] of Object.entries(webPreferences)) {
    const fits = freePreferences.has(name) || fixedPreferences[name as keyof WebPreferences] === value;
    if (!fits) gap(`webPreferences.${name}: ${value}`);
  }
}
