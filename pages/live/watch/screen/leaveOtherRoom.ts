import { localizationService } from '#i18n/languages/localizationService.ts';
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import { meetingSession } from '#meetings/session/meetingSession.ts';
import type { Shell } from '#shell/kernel/shell.ts';
import { askToConfirm } from '#shell/notices/askToConfirm.ts';
import { directCalls } from '#voice/calls/directCalls.ts';
import { isDirectCallRoom } from '#voice/credentials/roomNames.ts';
import { voiceSession } from '#voice/session/voiceSession.ts';
import { liveNowText } from '../../texts/liveNowText.ts';

/** The room that the person is in: what it is called, and how one leaves it so that the others there are told. */
function describeRoom({ use, userId }: Shell, t: ReturnType<typeof liveNowText.createTranslator>) {
  const voice = use(voiceSession);
  const { roomName, roomContext } = voice.getSnapshot();
  const meeting = use(meetingSession);
  const { insideSince, context } = meeting.getSnapshot();
  if (insideSince !== null && context) {
    return { title: t('leaveRoom.title', { room: context.roomTitle }), leave: () => meeting.service?.leave() };
  }
  if (roomName && isDirectCallRoom(roomName)) {
    const calls = use(directCalls);
    const { active, outgoing } = calls.getSnapshot();
    const other = active?.participants.find(person => person.userId !== userId)?.displayName;
    const leave = active ? calls.hangUp : calls.cancel;
    return { title: t('leaveRoom.call', { name: other ?? outgoing?.target.name ?? '' }), leave };
  }
  const unnamed = createTranslator('voice', localizationService.getLanguage())('bar.channelFallback');
  return {
    title: t('leaveRoom.title', { room: roomContext?.channelName ?? unnamed }),
    leave: () => voice.service?.leave(),
  };
}

/** One is in one room at a time. Whoever talks elsewhere is asked first. Answers whether they have left. */
export async function leaveOtherRoom(shell: Shell): Promise<boolean> {
  const locale = localizationService.getLanguage();
  await liveNowText.load(locale);
  const t = liveNowText.createTranslator(locale);
  const { title, leave } = describeRoom(shell, t);
  const question = { title, body: t('leaveRoom.body'), verb: t('leaveRoom.confirm'), refusal: t('leaveRoom.stay') };
  if (!(await askToConfirm(shell, question))) return false;
  await leave();
  return true;
}
