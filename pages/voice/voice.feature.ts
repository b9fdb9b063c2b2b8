/*
 * Registers the voice feature with the shell: what it keeps, and the two services that it
 * provides. The presence service is derived from three stores, the voice session and the rooms
 * here and elsewhere. Where both know the same room, the entry from here replaces the one from
 * elsewhere, because it is spread later.
 */
import { deriveStore } from '#core/state/deriveStore.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { kept } from '#shell/kernel/kept.ts';
import { provide } from '#shell/kernel/service.ts';
import { voiceKeys } from '#shell/keyboard/windowKeys.ts';
import { closingQuestion } from './calls/closingQuestion.ts';
import { isInRoom } from './rooms/isInRoom.ts';
import { roomControls } from './rooms/roomControls.ts';
import { roomOccupancy } from './rooms/roomOccupancy.ts';
import { roomsElsewhere } from './rooms/roomsElsewhere.ts';
import { voicePresence } from './rooms/visibleVoiceRooms.ts';
import { voiceSession } from './session/voiceSession.ts';

export const feature: Feature = {
  name: 'voice',
  keeps: [voiceSession, closingQuestion],
  provides: [
    provide(voiceKeys, roomControls),
    provide(
      voicePresence,
      kept('knownVoicePresence', ({ use }) =>
        deriveStore(
          { voice: use(voiceSession), here: use(roomOccupancy), elsewhere: use(roomsElsewhere) },
          ({ voice, here, elsewhere }) => {
            const { roomContext, participants } = voice;
            // The check for null has to come first, as the next one reads the channel's id. A room
            // without participants isn't told as one's own yet.
            const isThere = roomContext !== null && isInRoom(voice, roomContext.channelId) && participants.length > 0;
            return {
              occupancy: new Map([...elsewhere, ...here]),
              own: isThere ? { channelId: roomContext.channelId, participants } : null,
            };
          },
        ),
      ),
    ),
  ],
};
