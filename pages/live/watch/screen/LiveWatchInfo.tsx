/*
 * Heads the page below the picture with the broadcaster, the title and what one can do about the
 * stream. Most of it turns on whether the stream is the person's own: the broadcaster can end it,
 * while viewers can follow, send a gift and report. The menu is put together on each render from
 * the moderation entries, the report and the picture quality, and is left out when none of them
 * applies. The community found here is handed on to LiveWatchAbout.
 */
import { renderLinkedText } from '#chat/body/renderLinkedText.tsx';
import { SupportLeagueWatchRank } from '#creator/league/SupportLeagueWatchRank.tsx';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { openProfile } from '#people/opening/openProfile.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { MenuButton } from '#ui/layers/Menu.tsx';
import type { MenuItem } from '#ui/layers/MenuPopup.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import type { VoiceMediaTrack } from '#voice/session/voiceSnapshot.ts';
import { GiftLauncher } from '../../gifts/GiftLauncher.tsx';
import { FollowButton } from '../../shares/FollowButton.tsx';
import type { LiveShareSession } from '../../shares/liveShare.ts';
import { shareStream } from '../../shares/shareStream.ts';
import { liveBroadcasterName, liveTitle } from '../../texts/broadcastLabels.ts';
import { liveNowText } from '../../texts/liveNowText.ts';
import { endOwnStream } from './endOwnStream.ts';
import { LiveWatchAbout } from './LiveWatchAbout.tsx';
import { listModeration, reportStream } from './streamActions.ts';
import { useCommunity } from './useCommunity.ts';
import './LiveWatchInfo.css';

/**
 * Imported when the dialog is first opened, so the page loads without it.
 */
const loadQuality = async () => (await import('#voice/sharing/ScreenQualityDialog.tsx')).ScreenQualityDialog;

interface LiveWatchInfoProps {
  session: LiveShareSession;
  /** The broadcaster's screen, as soon as it is there. */
  screen: VoiceMediaTrack | null;
}

/** What the stream is called, who shows it, and where it comes from. */
export function LiveWatchInfo({ session, screen }: LiveWatchInfoProps) {
  const shell = useShell();
  const { t } = liveNowText.useTexts();
  const { t: tVoice } = useTranslation('voice');
  // Besides the id, the lookup is told whether the broadcaster's screen has arrived.
  const community = useCommunity(session.communityId, screen !== null);
  const { id, broadcasterUserId: userId } = session;
  const name = liveBroadcasterName(session);
  const isOwn = userId === shell.userId;
  // Shared by the face and the name, so both lead to the same profile. The name and username
  // already known go along with the id.
  const open = () => void openProfile(shell, userId, { displayName: name, username: session.broadcasterUsername });
  // Nobody moderates or reports their own stream, so the list starts empty for the broadcaster.
  const actions: MenuItem[] = isOwn ? [] : listModeration(shell, community, session, t);
  // Entries are put in front, so the one added last stands first. A viewer with a picture reads
  // quality, report, then moderation.
  if (!isOwn) actions.unshift({ icon: 'flag', label: t('card.report'), onSelect: () => reportStream(shell, id) });
  // The quality entry needs a track to act on, so it is missing until the screen is there. For the
  // broadcaster it is the only entry, and without it they get no menu.
  if (screen) {
    // Hands over the track of this render, which is what the dialog is about.
    const showQuality = () => shell.dialogs.open(loadQuality, { of: screen });
    actions.unshift({ icon: 'settings', label: tVoice('room.quality'), onSelect: showQuality });
  }
  return (
    <section aria-label={t('watch.infoAria')}>
      <div className="live-info">
        <button
          type="button"
          className="live-info-face"
          aria-label={`${t('card.openProfile')}: ${name}`}
          onClick={open}
        >
          <MemberAvatar userId={userId} displayName={name} size={56} imageAlt="" />
        </button>
        <div>
          <h1>{liveTitle(session, t)}</h1>
          <p>
            <button type="button" className="live-info-name" onClick={open}>
              {name}
            </button>
            {t(`category.${session.category}`)}
            <SupportLeagueWatchRank userId={userId} />
          </p>
        </div>
        {!isOwn && <GiftLauncher sessionId={id} />}
        <Button kind="quiet" icon="share" onClick={() => void shareStream(id, t)}>
          {t('card.share')}
        </Button>
        {actions.length > 0 && <MenuButton icon="more" label={t('watch.actionsAria')} items={actions} />}
        {isOwn ? (
          <Button kind="danger" onClick={() => void endOwnStream(shell, id)}>
            {t('watch.endForViewers')}
          </Button>
        ) : (
          <FollowButton userId={userId} name={name} isMain />
        )}
      </div>
      {session.description && (
        <p className="live-info-description" dir="auto">
          {renderLinkedText(session.description)}
        </p>
      )}
      <LiveWatchAbout session={session} community={community} />
    </section>
  );
}
