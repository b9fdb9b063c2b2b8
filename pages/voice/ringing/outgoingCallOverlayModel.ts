import type { OutgoingVoiceCall } from './callInvitations.ts';
import { describeCallRoom } from './describeCallRoom.ts';
import type { voiceCallOverlayCopy } from './voiceCallOverlayCopy.ts';

type Copy = ReturnType<typeof voiceCallOverlayCopy>;

interface OutgoingCallOverlayText {
  readonly status: string;
  /** Of the person or the group that is called. */
  readonly name: string;
  readonly secondary: string;
}

/** What the bar of an outgoing call says. */
export function outgoingCallOverlayModel(
  { status, target, room, failureMessage }: OutgoingVoiceCall,
  copy: Copy,
  connected: string,
): OutgoingCallOverlayText {
  // The name of a group already stands where that of a person would.
  const place = room.kind === 'group' ? copy.group : describeCallRoom(room, copy.direct);
  const texts = {
    ringing: [copy.ringing, place],
    accepted: [connected, place],
    // A room goes on without those who decline.
    declined: [copy.declined, room.kind === 'community' ? place : copy.ended],
    busy: [copy.callBusy, copy.participantBusy],
    timeout: [copy.noAnswer, copy.didNotPickUp],
    canceled: [copy.canceled, place],
    failed: [copy.couldNotConnect, failureMessage?.trim() || copy.tryShortly],
  } as const;
  const [word, secondary] = texts[status];
  return { status: word, name: target.name, secondary };
}
