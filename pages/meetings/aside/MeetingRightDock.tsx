import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { Tabs } from '#ui/choices/Tabs.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { MeetingCaptionPanel } from '../captions/MeetingCaptionPanel.tsx';
import { meetingCaptionsService } from '../captions/meetingCaptionsService.ts';
import { MeetingChatPanel } from '../chat/MeetingChatPanel.tsx';
import { useMeetingChat } from '../chat/useMeetingChat.ts';
import { MeetingInfoPanel } from '../info/MeetingInfoPanel.tsx';
import { MeetingPeoplePanel } from '../people/MeetingPeoplePanel.tsx';
import { type MeetingPanel, meetingScreen } from '../screen/meetingScreen.ts';
import { meetingSession } from '../session/meetingSession.ts';
import './MeetingRightDock.css';

/** Beside the stage: who is here, what they write, and what this meeting is. */
export function MeetingRightDock() {
  const { t } = useTranslation('meetings');
  const { t: tCommon } = useTranslation('common');
  const { use } = useShell();
  const { openPanel, choosePanel } = use(meetingScreen);
  const { panel } = useStoreValue(use(meetingScreen));
  const count = useShellValue(
    shell => shell.use(meetingSession),
    session => session.participants.length,
  );
  const hasCaptions = useShellValue(
    shell => shell.use(meetingCaptionsService),
    ({ configured, canStart }) => configured || canStart,
  );
  const chat = useMeetingChat();
  const all: { value: MeetingPanel; label: string; keys?: string; count?: number; news?: string }[] = [
    { value: 'people', label: t('aside.people'), keys: 'P', count },
    {
      value: 'chat',
      label: t('aside.chat'),
      keys: 'C',
      ...(chat.hasNews && panel !== 'chat' && { news: tCommon('widget.unread') }),
    },
    ...(hasCaptions ? [{ value: 'captions' as const, label: t('aside.captions') }] : []),
    { value: 'info', label: t('aside.info') },
  ];
  // Whoever comes from outside has a chat only where the meeting lets them in.
  const tabs = all.filter(({ value }) => value !== 'chat' || chat.community || chat.place);
  const shown = tabs.some(({ value }) => value === panel) ? panel : 'people';
  function close() {
    openPanel(null);
    // Whoever goes on by keys finds themselves at what opens it again.
    requestAnimationFrame(() => document.querySelector<HTMLElement>('[data-meeting-panel-toggle]')?.focus());
  }
  return (
    <section className="meetings-aside" id="meeting-side-panel" tabIndex={-1} aria-label={t('aside.label')}>
      <IconButton icon="close" size="s" label={tCommon('action.close')} onClick={close} />
      <Tabs label={t('aside.label')} options={tabs} value={shown} onChange={choosePanel}>
        {shown === 'people' && <MeetingPeoplePanel />}
        {shown === 'chat' && <MeetingChatPanel chat={chat} />}
        {shown === 'captions' && <MeetingCaptionPanel />}
        {shown === 'info' && <MeetingInfoPanel />}
      </Tabs>
    </section>
  );
}
