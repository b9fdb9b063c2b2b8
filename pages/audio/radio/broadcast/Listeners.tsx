import { reportDialog } from '#communities/menus/menuServices.ts';
import { getCommunityAccess } from '#communities/rules/communityPermissions.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { findPerson } from '#people/opening/openProfile.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { askToConfirm } from '#shell/notices/askToConfirm.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { MenuButton } from '#ui/layers/Menu.tsx';
import { GroupHeading } from '#ui/lists/GroupHeading.tsx';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { useUpToDate } from '../../frame/useUpToDate.ts';
import { radioText } from '../parts/radioText.ts';
import { type RadioListener, radioService } from '../radioService.ts';
import type { BroadcastProps } from './RadioLivePanel.tsx';

/** Who listens now, for those who look after them. */
export function Listeners({ station: { community, access }, broadcast }: BroadcastProps) {
  const { t } = radioText.useTexts();
  const { t: tCommon } = useTranslation('common');
  const shell = useShell();
  const { id, communityId, listenerCount } = broadcast;
  const listeners = useUpToDate(id, broadcast, () => radioService.getRadioListeners(id));
  const reporting = shell.use(reportDialog);

  /** Nobody decides about somebody who stands as high as they do. */
  function mayModerate(userId: string): boolean {
    const { isOwner, role } = getCommunityAccess(userId, community);
    return userId !== shell.userId && !isOwner && (access.isOwner || (access.role?.level ?? 0) > (role?.level ?? 0));
  }
  async function remove(userId: string, name: string) {
    const question = { title: t('audience.removeTitle', { name }), body: t('audience.removeHint') };
    if (!(await askToConfirm(shell, { ...question, verb: t('audience.remove'), tone: 'danger' }))) return;
    const answer = await radioService.moderateRadioListener(id, userId, 'remove');
    if (answer.ok) listeners.update(all => all.filter(one => one.userId !== userId));
    else pushFailure(answer.error);
  }
  async function mute(userId: string, isMuted: boolean) {
    const answer = await radioService.moderateRadioListener(id, userId, isMuted ? 'mute' : 'unmute');
    if (answer.ok) listeners.update(all => all.map(one => (one.userId === userId ? { userId, isMuted } : one)));
    else pushFailure(answer.error);
  }
  const listMeans = ({ userId, isMuted }: RadioListener, name: string) => [
    ...(mayModerate(userId)
      ? [
          {
            icon: isMuted ? 'chat' : 'micOff',
            label: t(isMuted ? 'audience.unmute' : 'audience.mute'),
            onSelect: () => void mute(userId, !isMuted),
          } as const,
          {
            icon: 'logout',
            label: `${t('audience.remove')}…`,
            tone: 'danger',
            onSelect: () => void remove(userId, name),
          } as const,
        ]
      : []),
    ...(reporting && userId !== shell.userId
      ? [
          {
            icon: 'flag',
            label: tCommon('action.report'),
            onSelect: () =>
              void shell.dialogs.open(reporting, {
                target: {
                  communityId,
                  targetType: 'user',
                  targetId: userId,
                  label: name,
                  description: t('audience.reportedFrom', { title: broadcast.title }),
                },
              }),
          } as const,
        ]
      : []),
  ];
  return (
    <section>
      <GroupHeading count={listenerCount}>{t('audience.title')}</GroupHeading>
      <WhenLoaded loaded={listeners}>
        {all =>
          all.length ? (
            <ul className="audio-hosts">
              {all.map(listener => {
                const { userId, isMuted } = listener;
                const person = findPerson(shell, userId);
                const name = person?.displayName ?? t('audience.unknown');
                const means = listMeans(listener, name);
                return (
                  <li key={userId}>
                    <ListRow
                      start={person && <MemberAvatar member={person} size={34} imageAlt="" />}
                      title={name}
                      // Anybody can call themselves like another listener.
                      detail={[person && `@${person.username}`, isMuted && t('audience.muted')]
                        .filter(Boolean)
                        .join(' · ')}
                      end={
                        means.length > 0 && (
                          <MenuButton icon="more" label={t('audience.more', { name })} items={means} />
                        )
                      }
                    />
                  </li>
                );
              })}
            </ul>
          ) : (
            <p className="audio-hint">{t('audience.empty')}</p>
          )
        }
      </WhenLoaded>
    </section>
  );
}
