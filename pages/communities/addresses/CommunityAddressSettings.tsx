/*
 * Shows the public link of a community in its settings, with buttons to copy and to change it, who
 * gets in by it and, where allowed, the way to the invites. The slug comes from the community
 * record first and from the loaded address afterwards. The loaded answer also decides whether a
 * change is possible now. Realtime updates and a finished change both call `reload`, which brings
 * the section up to date.
 */
import { useEffect } from 'react';
import { buildPublicUrl } from '#core/identifiers/publicAddress.ts';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { dateTimeService } from '#core/settings/dateTimeService.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { copyWithNotice } from '#shell/notices/copyWithNotice.ts';
import { Button } from '#ui/controls/Button.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';
import type { WorkspaceCommunity } from '../records/workspaceCommunity.ts';
import { publicAddressService } from './publicAddressService.ts';

/**
 * The import sits inside the function, so that loading these settings doesn't load the dialog with
 * them.
 */
const loadDialog = async () => (await import('./ChangeAddressDialog.tsx')).ChangeAddressDialog;

interface CommunityAddressSettingsProps {
  community: WorkspaceCommunity;
  /** Missing for those who can't invite anybody. */
  onOpenInvites: (() => void) | undefined;
}

/** What opening the address leads to. */
function entryOf({ visibility, discoveryJoinPolicy }: WorkspaceCommunity) {
  // Visibility is decided before the join policy: a community that isn't public reads as private
  // even if its policy is 'request'. In a public one, any policy other than 'request' reads as
  // open.
  if (visibility !== 'public') return 'private';
  return discoveryJoinPolicy === 'request' ? 'request' : 'open';
}

/** The link by which everybody finds the community. Nothing while it has none. */
export function CommunityAddressSettings({ community, onOpenInvites }: CommunityAddressSettingsProps) {
  const { t } = useTranslation('common');
  const { dialogs, userId } = useShell();
  const communityId = community.id;
  const loaded = useLoaded(communityId, () => publicAddressService.communityAddress(communityId));
  const { reload } = loaded;
  // The effect returns what `subscribe` returns, so the subscription ends on unmount or when the
  // community changes. It has to stay above the early return below, as hooks must run in the same
  // order on each render.
  useEffect(() => publicAddressService.subscribe(communityId, reload), [communityId, reload]);
  // The address is known at once, so that the settings below never jump; when it can change is told later.
  const address = loaded.data;
  // Once loaded, the address wins even if its slug is empty. With a `publicSlug` of 'sky' and a
  // loaded slug of '', the section disappears.
  const slug = address ? address.slug : community.publicSlug;
  if (!slug) return null;

  // Until the address is there, the owner already sees the button, judged by the id, but it stays
  // disabled because `changeAllowed` starts as false. The backend's `canChange` then replaces the
  // guess.
  const { canChange = userId === community.ownerId, changeAllowed = false } = address ?? {};
  const { nextAllowedAt, renamesRemaining = 0, oldSlug, oldReservedUntil } = address ?? {};
  const link = buildPublicUrl({ kind: 'community', communitySlug: slug });
  const day = (time: string) => dateTimeService.formatEventDay(time);
  // A date is named only if a change is refused for now and the next time is known. While loading
  // there is no such time, so the general text is shown.
  const limit =
    changeAllowed || !nextAllowedAt
      ? t('address.changeMeta')
      : t('address.nextChange', { date: day(nextAllowedAt), count: renamesRemaining });
  return (
    <section className="communities-settings-address" aria-label={t('address.changeTitle')} data-part="address">
      <h3>{t('address.changeTitle')}</h3>
      <SettingRow
        label={link.replace('https://', '')}
        hint={
          <>
            {t('address.purpose')} {canChange && limit}
            {oldSlug && oldReservedUntil && (
              <> {t('address.oldReserved', { old: oldSlug, date: day(oldReservedUntil) })}</>
            )}
          </>
        }
        control={
          <>
            <Button icon="link" onClick={() => void copyWithNotice(link, t('action.copied'))}>
              {t('address.copy')}
            </Button>
            {canChange && (
              <Button
                disabled={!changeAllowed}
                onClick={() =>
                  void dialogs.open(loadDialog, { communityId, current: slug, renamesRemaining, onChanged: reload })
                }
              >
                {t('address.change')}
              </Button>
            )}
          </>
        }
      />
      <SettingRow label={t('address.openerTitle')} hint={t(`address.opener.${entryOf(community)}`)} control={null} />
      {onOpenInvites && (
        <SettingRow
          label={t('address.codesTitle')}
          hint={t('address.codesMeta')}
          control={<Button onClick={onOpenInvites}>{t('address.manage')}</Button>}
        />
      )}
    </section>
  );
}
