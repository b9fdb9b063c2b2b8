/*
 * Offers the way back that `wayBack` has worked out, as a question with a button to dismiss it. A
 * way is either a meeting, known by its `roomId`, or a channel in a community, and each is entered
 * differently. After either the offer is dismissed.
 */
import { openCommunity } from '#communities/opening/openCommunity.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { meetingEntrance } from '#shell/navigation/navigationServices.ts';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { lastRoom } from '../rooms/lastRoom.ts';
import { roomControls } from '../rooms/roomControls.ts';
import { wayBack } from './wayBack.ts';
import './VoiceConnectionBar.css';

/** Stands where the bar of the room was before the restart. */
export function WayBackBar({ compact = false }: { compact?: boolean }) {
  const shell = useShell();
  const { t } = useTranslation('voice');
  const { t: tCommon } = useTranslation('common');
  // Null means that there is nothing to offer. The other hooks stand above the return for that
  // case.
  const way = useShellValue(({ use }) => use(wayBack));
  if (!way) return null;
  const question = t('bar.goBack', { channel: 'roomId' in way ? way.title : way.channel.name });
  const { dismiss } = shell.use(lastRoom);
  const enter =
    'roomId' in way
      ? () => shell.use(meetingEntrance).enter({ type: 'meeting', communityId: way.communityId, roomId: way.roomId })
      : () => {
          const { community, channel, isMeeting } = way;
          // A channel that holds a meeting is opened but not joined from here. In other channels
          // joining and opening start together, and neither waits for the other.
          if (!isMeeting) void shell.use(roomControls).join(community, channel);
          void openCommunity(shell, community.id, channel.id);
        };
  // Takes the offer away at once, without waiting until the room is joined.
  function goBack() {
    enter();
    dismiss();
  }
  return (
    <section className="voice-bar voice-bar-back" data-compact={compact || undefined} aria-label={t('bar.title')}>
      {compact ? (
        <IconButton icon="voice" label={question} onClick={goBack} />
      ) : (
        <button type="button" className="voice-bar-room" onClick={goBack}>
          <Icon name="voice" size={18} />
          <strong>{question}</strong>
        </button>
      )}
      <IconButton icon="close" size="s" label={tCommon('action.dismiss')} onClick={dismiss} />
    </section>
  );
}
