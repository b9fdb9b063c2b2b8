import { useEffect, useRef } from 'react';
import { CommunityCover, CommunityMark } from '#communities/branding/CommunityArt.tsx';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useReloadAfter } from '#core/loading/useReloadAfter.ts';
import { isMessageKey } from '#i18n/locales/messages.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { openDeepLink } from '#shell/navigation/followLink.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { HorizontalMediaRail } from '#ui/layout/HorizontalMediaRail.tsx';
import { lookAt } from '#ui/layout/lookAt.ts';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import type { MemberProfile } from '../../../records/memberProfile.ts';
import { listPicturedCommunities } from '../communities/listPicturedCommunities.ts';
import { Nothing } from './Nothing.tsx';
import './ProfileCommunitiesPanel.css';

const mostShown = 12;

const loadDialog = async () => (await import('../communities/CommunitiesDialog.tsx')).CommunitiesDialog;

interface ProfileCommunitiesPanelProps {
  profile: MemberProfile;
  isOwn: boolean;
  /** The viewer came for them. */
  isSought: boolean;
}

/** The places where one meets somebody, as far as they show them. */
export function ProfileCommunitiesPanel({ profile, isOwn, isSought }: ProfileCommunitiesPanelProps) {
  const { id: userId, privacy } = profile;
  const { t } = useTranslation('profile');
  const { t: tCommunity } = useTranslation('community');
  const { t: tMessaging } = useTranslation('messaging');
  const shell = useShell();
  const isShown = isOwn || privacy.showCommunities;
  const communities = useLoaded(isShown ? userId : undefined, () =>
    listPicturedCommunities(userId, profile.communities),
  );
  useReloadAfter(profile, communities.reload);
  const section = useRef<HTMLElement>(null);
  const isFound = isSought && communities.state === 'there';
  useEffect(() => {
    if (isFound) lookAt(section.current);
  }, [isFound]);
  if (!isShown) {
    return (
      <section ref={section} tabIndex={-1}>
        <div className="people-page-heading">
          <h2>{t('page.communities')}</h2>
        </div>
        <Nothing scene="door" title={t('page.communitiesPrivate')} text={t('page.communitiesPrivateBody')} />
      </section>
    );
  }

  /** Only the name comes from there, also that of a role that every community has. */
  function nameRole(role: string): string {
    const key = `role.${role.toLowerCase()}`;
    return isMessageKey('messaging', key) ? tMessaging(key) : role;
  }

  const manage = () =>
    shell.dialogs.open(loadDialog, {
      onChange: (id, featured) =>
        communities.update(list => list.map(one => (one.id === id ? { ...one, featured } : one))),
    });
  const awaited = (
    <section>
      <div className="people-page-heading">
        <h2>{t('page.communities')}</h2>
      </div>
      <Skeleton shape="card" />
    </section>
  );
  return (
    <WhenLoaded loaded={communities} topic="communityRefusal" skeleton={awaited}>
      {all => {
        const shown = all.filter(({ featured }) => featured);
        const heading = (
          <>
            <h2>
              {t('page.communities')} <small>{shown.length}</small>
            </h2>
            {isOwn && all.length > 0 && (
              <IconButton icon="settings" size="s" label={t('page.manageCommunities')} onClick={manage} />
            )}
          </>
        );
        if (!shown.length) {
          const reason = !isOwn ? 'noMutual' : all.length ? 'allHidden' : 'noCommunities';
          return (
            <section ref={section} tabIndex={-1}>
              <div className="people-page-heading">{heading}</div>
              <Nothing
                scene="campfire"
                title={t(`page.${reason}`)}
                text={t(reason === 'noMutual' ? 'page.communitiesPrivateBody' : `page.${reason}Body`)}
              />
            </section>
          );
        }
        return (
          <section ref={section} tabIndex={-1}>
            <HorizontalMediaRail
              heading={heading}
              leftLabel={tCommunity('places.previous')}
              rightLabel={tCommunity('places.next')}
            >
              {shown.slice(0, mostShown).map(community => (
                <button
                  key={community.id}
                  type="button"
                  className="people-page-place"
                  onClick={() => void openDeepLink(shell, { type: 'community', communityId: community.id })}
                >
                  <CommunityCover community={community} height="low" />
                  <CommunityMark community={community} size={40} />
                  <b>{community.name}</b>
                  <small>
                    {[
                      !isOwn && community.mutual && t('page.mutual'),
                      community.description || nameRole(community.role_name),
                    ]
                      .filter(Boolean)
                      .join(' · ')}
                  </small>
                </button>
              ))}
            </HorizontalMediaRail>
          </section>
        );
      }}
    </WhenLoaded>
  );
}
