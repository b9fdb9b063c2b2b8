/*
 * Shows a dialog with four places about the services connected with one community: bots, webhooks,
 * applications and docs. The portal only keeps which place is open. Bots and Webhooks each get the
 * community and their own permission, and say so themselves when it is missing. Bots are read at
 * once while rendering, webhooks are loaded and shown through WhenLoaded. Nothing can be changed
 * from here.
 */
import { useState } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { DialogProps } from '#shell/kernel/dialogs.ts';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { PlacesDialog } from '#ui/layers/PlacesDialog.tsx';
import { PathItem } from '#ui/layout/PathItem.tsx';
import { PathNav } from '#ui/layout/PathNav.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';
import { areBotsOffered, botPlaceholderService, type InstalledBot } from '../bots/botPlaceholderService.ts';
import { channelWebhookService } from '../webhooks/channelWebhookService.ts';

/**
 * Pairs of place and icon, in the order of the navigation. The place is also the message key
 * `developer.<place>`, for the entry as well as for the heading, and its type is derived from this
 * list. A new place needs a branch in the portal too, or it opens empty.
 */
const DEVELOPER_PORTAL_TABS = [
  ['bots', 'user'],
  ['webhooks', 'send'],
  ['applications', 'settings'],
  ['docs', 'inbox'],
] as const;

interface DeveloperPortalProps extends DialogProps {
  communityId: string;
  name: string;
  /**
   * The two permissions are independent: somebody with only one of them still gets all four
   * places, and reads in the other list that it isn't permitted.
   */
  canManageBots: boolean;
  canManageWebhooks: boolean;
}

/** What other services do in a community, to look at. */
export function DeveloperPortal({
  communityId,
  name,
  canManageBots,
  canManageWebhooks,
  onClose,
}: DeveloperPortalProps) {
  const { t } = useSettingsTranslation();
  const { t: tCommon } = useTranslation('common');
  // Only the current place is mounted, so leaving the webhooks and coming back mounts that list
  // anew.
  const [place, setPlace] = useState<(typeof DEVELOPER_PORTAL_TABS)[number][0]>('bots');
  return (
    <PlacesDialog
      title={t('developer.title')}
      place={place}
      heading={t(`developer.${place}`)}
      description={t('developer.hint', { name })}
      contentClassName="settings-content"
      onClose={onClose}
      places={
        <PathNav label={t('developer.title')} next="raised">
          {DEVELOPER_PORTAL_TABS.map(([id, icon]) => (
            <PathItem key={id} icon={icon} current={id === place} onClick={() => setPlace(id)}>
              {t(`developer.${id}`)}
            </PathItem>
          ))}
        </PathNav>
      }
    >
      {place === 'bots' && <Bots communityId={communityId} isPermitted={canManageBots} />}
      {place === 'webhooks' && <Webhooks communityId={communityId} isPermitted={canManageWebhooks} />}
      {place === 'applications' && (
        <SettingRow
          label={t('developer.publishing')}
          hint={t('developer.publishingHint')}
          control={tCommon('boolean.disabled')}
        />
      )}
      {place === 'docs' && (
        <>
          <SettingRow label={t('developer.botApi')} hint={t('developer.botApiHint')} control={null} />
          <SettingRow label={t('developer.webhookApi')} hint={t('developer.webhookApiHint')} control={null} />
        </>
      )}
    </PlacesDialog>
  );
}

interface ListProps {
  communityId: string;
  isPermitted: boolean;
}

/** Outside the demo nobody can install one yet. */
function Bots({ communityId, isPermitted }: ListProps) {
  const { t } = useSettingsTranslation();
  const { t: tCommunity } = useTranslation('community');
  // One row in place of the list, used for each reason why there is nothing to show.
  const none = (hint: string) => <SettingRow label={t('developer.botAccess')} hint={hint} control={null} />;
  // Permission comes first, so whoever lacks it reads about that and not about whether bots are
  // offered.
  if (!isPermitted) return none(t('developer.notPermitted'));
  if (!areBotsOffered) return none(t('developer.noBots'));
  const bots = botPlaceholderService.listInstalledBots(communityId);
  // Three cases: a bot without a credential, one whose credential is revoked, and an active one,
  // of which only the prefix is shown.
  const describe = ({ credential }: InstalledBot) => {
    if (!credential) return t('developer.noCredential');
    return credential.isRevoked
      ? tCommunity('privateInvite.revoked')
      : t('developer.active', { prefix: credential.prefix });
  };
  return (
    <section>
      <p>{t('developer.botsNote')}</p>
      {bots.length === 0 && none(tCommunity('bots.empty'))}
      {bots.map(bot => (
        <SettingRow key={bot.id} label={bot.displayName} hint={t('developer.role')} control={describe(bot)} />
      ))}
    </section>
  );
}

/**
 * Lists the webhooks of all channels that the service gives for the community, the revoked ones
 * included, each marked as revoked or active.
 */
function Webhooks({ communityId, isPermitted }: ListProps) {
  const { t } = useSettingsTranslation();
  const { t: tCommunity } = useTranslation('community');
  // This hook has to stay above the early return below, because React needs the same hooks on
  // every render. Without the permission it gets undefined in place of the community's id.
  const webhooks = useLoaded(isPermitted ? communityId : undefined, () => channelWebhookService.list(communityId));
  const none = (hint: string) => <SettingRow label={t('developer.webhookAccess')} hint={hint} control={null} />;
  // Checked before WhenLoaded, so a missing permission doesn't look like an empty list.
  if (!isPermitted) return none(t('developer.notPermitted'));
  return (
    <section>
      <p>{t('developer.webhooksNote')}</p>
      <WhenLoaded loaded={webhooks} empty={none(t('developer.noWebhooks'))}>
        {all =>
          all.map(({ id, name, isRevoked }) => (
            <SettingRow
              key={id}
              label={name}
              hint={t('developer.channelIntegration')}
              control={isRevoked ? tCommunity('privateInvite.revoked') : tCommunity('invites.active')}
            />
          ))
        }
      </WhenLoaded>
    </section>
  );
}
