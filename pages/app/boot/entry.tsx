/*
 * Starts the page: it sets up the backend bridge and the device and press handling, creates the
 * React root and leaves it to bootRenderer what to draw. Everything drawn goes through show, which
 * also cancels the delayed loading view, so that a late timer can't cover a finished screen. A
 * boot that rejects is logged and then thrown again inside the error boundary, which gives it the
 * same failure screen as an error while rendering.
 */
import '#ui/tokens/tokens.css';
import '#ui/icons/firstIcons.ts';
import { type ReactNode, StrictMode } from 'react';
import { createRoot } from 'react-dom/client';
import { edgeFunctionBridge } from '#core/backend/edgeFunctionBridge.ts';
import { bridge } from '#core/bridge/bridge.ts';
import { dataSourceService } from '#core/config/dataSourceService.ts';
import { readReleaseE2eEndpoint } from '#core/config/releaseE2eEndpoint.ts';
import { loggingService } from '#core/logging/loggingService.ts';
import { obeyDeviceChoice } from '#core/platform/obeyDeviceChoice.ts';
import { I18nProvider } from '#i18n/translation/I18nProvider.tsx';
import { pressOnce } from '#ui/controls/pressOnce.ts';
import { bootRenderer } from './bootRenderer.tsx';
import { DesktopStartupErrorBoundary } from './failure/DesktopStartupErrorBoundary.tsx';
import { getStartupLanguage } from './failure/startupTexts.ts';
import { StartupLoadingView } from './StartupLoadingView.tsx';

function getRootElement(): HTMLElement {
  const element = document.getElementById('root');
  if (!element) throw new Error('Corvela renderer root element was not found.');
  return element;
}

/**
 * An error boundary doesn't catch rejected promises, so this raises the failure during a render.
 * The real error travels along as the cause.
 */
function StartupFailureTrigger({ cause }: { cause: unknown }): never {
  throw new Error('DESKTOP_STARTUP_FAILED', { cause });
}

// The host carries calls to the hosted backend alone. The page of a verification run reaches the one beside it by itself.
if (!readReleaseE2eEndpoint(bridge())) edgeFunctionBridge(window, dataSourceService.getSupabaseConfig().url);
// Browsers leave MediaDevices out of insecure contexts, hence the optional access.
obeyDeviceChoice(globalThis.MediaDevices?.prototype);
pressOnce();
const root = createRoot(getRootElement());
const show = (tree: ReactNode) => {
  // The timer is declared further down, so show must not run before that line has been reached.
  clearTimeout(waiting);
  root.render(<StrictMode>{tree}</StrictMode>);
};

/** Most starts are over sooner: the first screen would only wait for a view that says nothing yet. */
const patience = 100;
const waiting = setTimeout(
  show,
  patience,
  <I18nProvider locale={getStartupLanguage()}>
    <StartupLoadingView />
  </I18nProvider>,
);
bootRenderer(show).catch((cause: unknown) => {
  loggingService.captureException(cause, { source: 'boot' });
  show(
    <DesktopStartupErrorBoundary>
      <StartupFailureTrigger cause={cause} />
    </DesktopStartupErrorBoundary>,
  );
});
