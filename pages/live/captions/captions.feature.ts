/*
 * Adds the captions button to the dock tools, but only while the person has a stream of their own.
 */
import { deriveStore } from '#core/state/deriveStore.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { kept } from '#shell/kernel/kept.ts';
import { add } from '#shell/kernel/slot.ts';
import { dockTools } from '#voice/room/dockTools.ts';
import { ownStream } from '../broadcast/ownStream.ts';

const isStreaming = kept('isStreaming', ({ use }) => deriveStore({ id: use(ownStream) }, ({ id }) => id !== null));

export const feature: Feature = {
  name: 'liveCaptions',
  adds: [
    add(dockTools, 10, {
      name: 'captions',
      // The import waits until the tool is loaded, which keeps the panel out of the initial code.
      load: async () => (await import('./OwnCaptionsButton.tsx')).OwnCaptionsButton,
      when: isStreaming,
    }),
  ],
};
