import type { WebContents } from 'electron';
import { clampBounds, dockBoundsForEdge } from '../companion/companionPlaces.ts';
import { readIdentifier } from '../companion/companionRequest.ts';
import type { CompanionWindowManager } from '../companion/companionWindowManager.ts';
import { type CompanionRequests, companionTopics, type DockLayout } from '../contract/exchanges/companionExchanges.ts';
import { isBoolean, isOneOf, isRecord } from '../contract/exchanges/reader.ts';
import type { Handlers } from '../exchanges/handlers.ts';
import { writeDeviceLocalSettings } from '../settings/deviceLocalSettingsStore.ts';
import type { MainWindow } from '../windows/mainWindow.ts';

const isTopic = isOneOf(...companionTopics);
const isLayout = isOneOf<DockLayout>('collapsed', 'rail', 'expanded');

export function createCompanionHandlers(
  companions: CompanionWindowManager,
  mainWindow: MainWindow,
): Handlers<keyof CompanionRequests> {
  const { windows, gaming } = companions;

  /** Some things only a companion window can ask for. */
  function companionOf(page: WebContents) {
    const companion = windows.ofPage(page);
    if (!companion) throw new Error('Companion context required.');
    return companion;
  }

  return {
    companionGetContext: ({ contents }) => windows.ofPage(contents)?.context ?? null,
    companionEnterMode: () => companions.enterMode(),
    companionExpectWindow: () => companions.expectWindow(),
    companionOpenWindow: (_caller, request) =>
      isRecord(request) && request.type === 'gaming' ? gaming.enter() : windows.openWindow(request),

    companionOpenProfile({ contents }, person) {
      companionOf(contents);
      const username = readIdentifier(isRecord(person) ? person.username : undefined);
      if (username && username.length > 128) throw new Error('Invalid Companion window identifier.');
      if (!username || !companions.returnToMain()) return false;
      mainWindow.deliver('deepLinkOpen', `zuvan://profile/${username.toLowerCase()}`);
      return true;
    },

    companionCloseWindow({ contents }) {
      const companion = windows.ofPage(contents);
      companion?.window.close();
      return companion !== undefined;
    },

    companionReturnToMain: () => companions.returnToMain(),
    companionGetPreferences: () => companions.preferences,
    companionSetPreferences(_caller, patch) {
      const changes = isRecord(patch) ? patch : {};
      const preferences = companions.setPreferences(changes);
      const { closeToTray } = preferences;
      // Holds for the main window as well, whose settings small ones may not change.
      if ('closeToTray' in changes)
        writeDeviceLocalSettings({ closeToTray, closeBehavior: closeToTray ? 'tray' : 'quit' });
      return preferences;
    },

    companionSetAlwaysOnTop({ contents }, change) {
      const { window } = companionOf(contents);
      const { value, persistGlobal } = isRecord(change) ? change : { value: change, persistGlobal: false };
      const alwaysOnTop = value === true;
      window.setAlwaysOnTop(alwaysOnTop, 'floating');
      return persistGlobal === true ? companions.setPreferences({ alwaysOnTop }) : companions.preferences;
    },

    companionBroadcast({ contents }, event) {
      if (!isRecord(event)) throw new Error('Invalid Companion synchronization event.');
      if (!isTopic(event.topic)) throw new Error('Unsupported Companion synchronization topic.');
      return companions.broadcast(event.topic, contents);
    },

    companionSetDockLayout({ contents }, wanted) {
      const companion = windows.ofPage(contents);
      if (!companion) return { ok: false };
      const layout = isLayout(wanted) ? wanted : 'rail';
      const { window } = companion;
      const bounds = dockBoundsForEdge(companions.preferences.dockEdge, layout, window.getBounds());
      window.setBounds(bounds, true);
      windows.saveBounds(companion);
      return { ok: true, layout, bounds };
    },

    companionSetWindowBounds({ contents }, wanted) {
      const companion = windows.ofPage(contents);
      if (!companion || !isRecord(wanted)) return { ok: false };
      const { window } = companion;
      const current = window.getBounds();
      const { x = current.x, y = current.y, width = current.width, height = current.height, alwaysOnTop } = wanted;
      if (![x, y, width, height].every(Number.isFinite)) return { ok: false };
      // On scaled displays pages reckon with parts of a pixel, which the system refuses.
      const round = (value: unknown) => Math.round(value as number);
      const bounds = clampBounds({ x: round(x), y: round(y), width: round(width), height: round(height) });
      window.setBounds(bounds, true);
      if (isBoolean(alwaysOnTop)) window.setAlwaysOnTop(alwaysOnTop, 'floating');
      return { ok: true, bounds };
    },

    companionSetClickThrough({ contents }, wanted) {
      const companion = windows.ofPage(contents);
      if (!companion) return { ok: false };
      const enabled = wanted === true;
      companion.window.setIgnoreMouseEvents(enabled, { forward: true });
      return { ok: true, enabled };
    },
  };
}
