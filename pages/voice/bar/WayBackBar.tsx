import { openCommunity } from '#communities/opening/openCommunity.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { lastRoom } from '../rooms/lastRoom.ts';
import { roomControls } from '../rooms/roomControls.ts';
import { wayBack } from './wayBack.ts';
import './VoiceBar.css';

/** Stands where the bar of the room was before the restart. */
export function WayBackBar({ compact = false }: { compact?: boolean }) {
  const shell = useShell();
  const { t } = useTranslation('voice');
  const { t: tCommon } = useTranslation('common');
  const way = useShellValue(({ use }) => use(wayBack));
  if (!way) return null;
  const { community, channel, isMeeting } = way;
  const question = t('bar.goBack', { channel: channel.name });
  const { dismiss } = shell.use(lastRoom);
  function goBack() {
    dismiss();
    if (!isMeeting) void shell.use(roomControls).join(community, channel);
    void openCommunity(shell, community.id, channel.id);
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
