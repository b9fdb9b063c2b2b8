/*
 * Lists a stream's community, channel, category, language and start time. Everything hangs on
 * whether a community was handed in: with one, a large button with its cover leads to the channel
 * and the channel name is a link too; without one, the community is a plain row that leads to a
 * visit, and the channel name is mere text. Rows without a value are left out, except category and
 * start time, which are always shown.
 */
import { CommunityCover, CommunityMark } from '#communities/branding/CommunityArt.tsx';
import { openCommunity } from '#communities/opening/openCommunity.ts';
import { visitCommunity } from '#communities/opening/visitCommunity.ts';
import type { WorkspaceCommunity } from '#communities/records/workspaceCommunity.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import type { LiveShareSession } from '../../shares/liveShare.ts';
import { nameLiveLanguage } from '../../texts/broadcastLabels.ts';
import { liveNowText } from '../../texts/liveNowText.ts';

interface LiveWatchAboutProps {
  session: LiveShareSession;
  /** Undefined for people who aren't there. */
  community: WorkspaceCommunity | undefined;
}

/** Where the stream comes from, with the way there. */
export function LiveWatchAbout({ session, community }: LiveWatchAboutProps) {
  const shell = useShell();
  const { t, locale } = liveNowText.useTexts();
  // An empty result drops the whole language row, so no label stands there without a value.
  const language = nameLiveLanguage(session.languageCode, locale);
  // Leads straight to the channel, so it is offered only where a community was handed in.
  const open = () => void openCommunity(shell, session.communityId, session.channelId);
  // Needs no channel: somebody from outside is brought to the community as a whole.
  const visit = () => void visitCommunity(shell, session.communityId);
  return (
    <div className="live-about">
      {community && (
        <button type="button" aria-label={`${t('card.openCommunity')}: ${community.name}`} onClick={open}>
          <CommunityCover community={community} fade />
          <span>
            <CommunityMark community={community} size={44} />
            <strong>{community.name}</strong>
            <Icon name="chevronRight" size={17} />
          </span>
        </button>
      )}
      <dl>
        {!community && session.communityName && (
          <div>
            <dt>{t('watch.factCommunity')}</dt>
            <dd>
              <button type="button" className="live-about-channel" onClick={visit}>
                {session.communityName}
              </button>
            </dd>
          </div>
        )}
        {session.channelName && (
          <div>
            <dt>{t('watch.factChannel')}</dt>
            <dd>
              {community ? (
                <button type="button" className="live-about-channel" onClick={open}>
                  {session.channelName}
                </button>
              ) : (
                session.channelName
              )}
            </dd>
          </div>
        )}
        <div>
          <dt>{t('filter.category')}</dt>
          <dd>{t(`category.${session.category}`)}</dd>
        </div>
        {language && (
          <div>
            <dt>{t('filter.language')}</dt>
            <dd>{language}</dd>
          </div>
        )}
        <div>
          <dt>{t('watch.factStarted')}</dt>
          <dd>{dateTimeService.formatEventTime(session.startedAt)}</dd>
        </div>
      </dl>
    </div>
  );
}
