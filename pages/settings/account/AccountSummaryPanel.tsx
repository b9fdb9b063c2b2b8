import { useWorkspaceSignOut } from '#account/session/useWorkspaceSignOut.ts';
import type { AuthSession } from '#core/backend/authSession.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { getUiLanguageTag } from '#i18n/languages/uiLanguages.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { ownProfileStore } from '#people/members/ownProfileStore.ts';
import { globalPresenceStore } from '#people/presence/globalPresenceStore.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { Icon } from '#ui/icons/Icon.tsx';
import { MemberAvatar } from '#ui/people/MemberAvatar.tsx';
import { maskEmailAddress } from './maskEmailAddress.ts';

/** Who is signed in here, and the way out. */
export function AccountSummaryPanel({ user }: { user: AuthSession['user'] }) {
  const { t, locale } = useSettingsTranslation();
  const { t: tCommon } = useTranslation('common');
  const shell = useShell();
  const profile = useStoreValue(shell.use(ownProfileStore));
  const presence = useStoreValue(shell.use(globalPresenceStore), own => own.preference);
  const { signOut } = useWorkspaceSignOut();
  // Others may look on: the address never stands here as a whole.
  const name = profile?.displayName || user.displayName || profile?.username || '—';
  const dates = new Intl.DateTimeFormat(getUiLanguageTag(locale), { dateStyle: 'long' });
  return (
    <section id="settings-account-summary" className="settings-account-person">
      <MemberAvatar
        userId={user.id}
        displayName={name}
        avatarUrl={profile?.avatarUrl}
        size={56}
        imageAlt=""
        priority="eager"
      />
      <div>
        <b>{name}</b>
        {profile?.username && <small>@{profile.username}</small>}
        <small>{maskEmailAddress(user.email)}</small>
        <small data-confirmed={user.emailVerifiedAt !== null}>
          <Icon name={user.emailVerifiedAt ? 'verified' : 'warning'} size="sm" filled />
          {user.emailVerifiedAt
            ? t('account.emailVerified', { when: dates.format(new Date(user.emailVerifiedAt)) })
            : t('account.emailPending')}
        </small>
        <small>{tCommon('presence.visibilityLabel', { status: tCommon(`presence.visibility.${presence}`) })}</small>
        {user.createdAt && <small>{t('account.memberSince', { date: dates.format(new Date(user.createdAt)) })}</small>}
      </div>
      <Button onClick={() => shell.overlays.openSettings('Profile')}>{t('account.editProfile')}</Button>
      <Button icon="logout" onClick={signOut}>
        {t('account.logout')}
      </Button>
    </section>
  );
}
