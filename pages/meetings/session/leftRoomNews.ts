import { localizationService } from '#i18n/languages/localizationService.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import { kept } from '#shell/kernel/kept.ts';
import { pushToast } from '#ui/layers/ToastRegion.tsx';
import { voiceSession } from '#voice/session/voiceSession.ts';
import { meetingSession } from './meetingSession.ts';

/** Tells people who come into a meeting from a voice room that they aren't there any more. */
export const leftRoomNews = kept('meetingLeftRoomNews', ({ use }) => ({
  start(): () => void {
    const [session, voice] = [use(meetingSession), use(voiceSession)];
    let before = session.getSnapshot().phase;
    let room: string | undefined;
    return session.subscribe(({ phase }) => {
      if (phase === before) return;
      before = phase;
      const { status, roomContext } = voice.getSnapshot();
      if (phase === 'connecting') room = status === 'connected' ? roomContext?.channelName : undefined;
      if (phase !== 'connected' || !room) return;
      pushToast(createTranslator('meetings', localizationService.getLanguage())('entry.left', { room }));
      room = undefined;
    });
  },
}));
