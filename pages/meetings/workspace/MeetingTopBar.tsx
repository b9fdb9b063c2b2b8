import { CommunityMark } from '#communities/branding/CommunityArt.tsx';
import { communityStore } from '#communities/joined/communityStore.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { ConnectionNotice } from '#shell/chrome/ConnectionNotice.tsx';
import { WindowButtons } from '#shell/entrance/WindowButtons.tsx';
import { useShell, useShellValue } from '#shell/kernel/ShellProvider.tsx';
import { BrandMark } from '#ui/brand/BrandMark.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { UnreadButton } from '#ui/controls/UnreadButton.tsx';
import { PlaceMark } from '#ui/people/PlaceMark.tsx';
import { useTalkNews } from '../chat/talkNews.ts';
import { useMeetingChat } from '../chat/useMeetingChat.ts';
import type { MeetingSessionContext } from '../model/joinRequest.ts';
import { meetingScreen } from '../screen/meetingScreen.ts';
import { MeetingLayoutMenu } from './MeetingLayoutMenu.tsx';
import { MeetingMediaPrivacyChips } from './MeetingMediaPrivacyChips.tsx';
import './MeetingTopBar.css';

interface MeetingBarProps {
  /** Undefined until the person is inside. */
  meeting: MeetingSessionContext | undefined;
  onMinimize: () => void;
}

/** The title bar of a window that holds nothing but a meeting. Its empty parts move the window. */
export const MeetingTopBar = ({ meeting, onMinimize }: MeetingBarProps) => (
  <header className="shell-title-bar meetings-bar">
    {meeting ? (
      <MeetingTitle meeting={meeting} />
    ) : (
      <span className="shell-title-bar-brand">
        <BrandMark />
        Corvela
      </span>
    )}
    <i />
    <ConnectionNotice />
    {meeting && <MeetingTools onMinimize={onMinimize} />}
    <WindowButtons />
  </header>
);

function MeetingTitle({ meeting }: { meeting: MeetingSessionContext }) {
  const { communityId: id, communityName: name, roomTitle } = meeting;
  const community = useShellValue(
    shell => shell.use(communityStore),
    communities => communities.find(one => one.id === id),
  );
  return (
    <>
      {community ? <CommunityMark community={community} size={28} /> : <PlaceMark community={{ id, name }} size={28} />}
      <h1>{roomTitle}</h1>
      <span className="meetings-bar-place">{name}</span>
    </>
  );
}

function MeetingTools({ onMinimize }: Pick<MeetingBarProps, 'onMinimize'>) {
  const { t } = useTranslation('meetings');
  const screen = useShell().use(meetingScreen);
  const { panel, isFocusMode } = useStoreValue(screen);
  const isPanelOpen = panel !== null && !isFocusMode;
  const chat = useMeetingChat();
  // Of one's own channels the store tells.
  useTalkNews(chat.channel ? undefined : chat.place);
  const hasNews = chat.hasNews && !isPanelOpen;
  return (
    <>
      <MeetingMediaPrivacyChips />
      <MeetingLayoutMenu />
      <IconButton icon="companion" label={t('bar.minimize')} onClick={onMinimize} />
      <IconButton
        icon={isFocusMode ? 'minimize' : 'maximize'}
        label={t(isFocusMode ? 'bar.leaveFocus' : 'bar.focus')}
        pressed={isFocusMode}
        onClick={() => screen.setFocusMode(!isFocusMode)}
      />
      <UnreadButton
        icon={hasNews ? 'chat' : 'users'}
        label={t(isPanelOpen ? 'bar.closePanel' : 'bar.openPanel')}
        pressed={isPanelOpen}
        unread={hasNews}
        aria-keyshortcuts="C P"
        data-meeting-panel-toggle
        onClick={() => (isPanelOpen ? screen.openPanel(null) : screen.openLastPanel(hasNews ? 'chat' : undefined))}
      />
    </>
  );
}
