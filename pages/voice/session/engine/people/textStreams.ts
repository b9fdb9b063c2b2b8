import type { Room, TextStreamHandler } from 'livekit-client';
import { createListeners } from '#core/state/listeners.ts';
import type { LiveCaptionEvent, RoomMessages, TranscriptionSegment } from '../../roomMessages.ts';
import type { RoomPart } from '../roomPart.ts';
import type { VoiceState } from '../state.ts';

export type TextStreams = RoomPart & Pick<RoomMessages, 'subscribeLiveCaptions' | 'subscribeTranscriptions'>;

const captions = 'zuvan.live.captions.v1';
const transcriptions = 'lk.transcription';
/** Only the backend's own service writes captions. */
const captionWriter = /^zuvan-live-captions:[\da-f-]{36}$/i;
const longestStream = 65_536;
/** Captions that come later than what they say would only confuse. */
const captionTimeMs = 3000;
const longestText = 4096;

type Reader = Parameters<TextStreamHandler>[0];

export function createTextStreams(state: VoiceState): TextStreams {
  const ofCaptions = createCountedListeners<LiveCaptionEvent>();
  const ofTranscriptions = createCountedListeners<TranscriptionSegment>();

  async function receiveCaption(room: Room, reader: Reader, senderIdentity: string) {
    const isWanted = () => ofCaptions.count > 0 && state.room === room;
    if (!captionWriter.test(senderIdentity) || !isWanted()) return;
    const text = await readWithin(reader, isWanted, captionTimeMs);
    if (!text) return;
    ofCaptions.tell({ roomName: room.name, senderIdentity, payload: JSON.parse(text) });
  }

  async function receiveTranscription(room: Room, reader: Reader, sender: string) {
    const isWanted = () => ofTranscriptions.count > 0 && state.room === room;
    const text = (await readWithin(reader, isWanted))?.trim().slice(0, longestText);
    if (!text) return;
    const { attributes = {} } = reader.info;
    const identity = sender || attributes['lk.participant_identity'] || 'unknown';
    const name = room.remoteParticipants.get(identity)?.name || identity;
    ofTranscriptions.tell({
      // Everybody hears the ids of the others: nobody may put words in the place of theirs.
      id: `${identity} ${attributes['lk.segment_id'] || crypto.randomUUID()}`.slice(0, 180),
      speakerIdentity: identity.slice(0, 160),
      speakerName: name.slice(0, 120),
      text,
      isFinal: attributes['lk.transcription_final'] === 'true',
      receivedAt: new Date().toISOString(),
    });
  }

  return {
    subscribeLiveCaptions: ofCaptions.add,
    subscribeTranscriptions: ofTranscriptions.add,
    follow(room) {
      // Anybody in the room can send anything: what can't be read is dropped.
      room.registerTextStreamHandler(captions, (reader, { identity }) => {
        receiveCaption(room, reader, identity).catch(() => undefined);
      });
      room.registerTextStreamHandler(transcriptions, (reader, { identity }) => {
        receiveTranscription(room, reader, identity).catch(() => undefined);
      });
    },
    release(room) {
      room.unregisterTextStreamHandler(captions);
      room.unregisterTextStreamHandler(transcriptions);
    },
  };
}

/** Undefined for what is too long, too slow, or not wanted any more. */
async function readWithin(reader: Reader, isWanted: () => boolean, limitMs?: number): Promise<string | undefined> {
  const chunks = reader[Symbol.asyncIterator]();
  const { promise: isTooLate, resolve } = Promise.withResolvers<undefined>();
  const timer = limitMs === undefined ? undefined : setTimeout(resolve, limitMs);
  let text = '';
  while (isWanted()) {
    const next = await Promise.race([chunks.next(), isTooLate]);
    if (!next) break;
    if (next.done) {
      clearTimeout(timer);
      return text;
    }
    text += next.value;
    if (text.length > longestStream) break;
  }
  clearTimeout(timer);
  await chunks.return?.();
  return;
}

/** What nobody listens to needn't be read. */
function createCountedListeners<T>() {
  const listeners = createListeners<T>();
  let count = 0;
  return {
    tell: listeners.tell,
    get count() {
      return count;
    },
    add(listener: (value: T) => void): () => void {
      const remove = listeners.add(listener);
      count++;
      return () => {
        remove();
        count--;
      };
    },
  };
}
