import { useEffect, useState } from 'react';
import { useOffered } from '#core/flags/useOffered.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { SettingRow } from '#ui/lists/SettingRow.tsx';
import { communityStore } from '../joined/communityStore.ts';
import type { ManagementSectionProps } from '../management/managementSection.ts';
import { isConfirmedCommunityMember } from '../rules/communityPermissions.ts';
import { DeletionDialog } from './danger/DeletionDialog.tsx';
import { TransferDialog } from './danger/TransferDialog.tsx';

/** What an owner can do only once. */
export function CommunityDangerZoneSection({ community, access }: ManagementSectionProps) {
  const { t } = useTranslation('community');
  const { t: tCommon } = useTranslation('common');
  const { id, members, memberRosterCoverage } = community;
  const { use } = useShell();
  const canDelete = useOffered('COMMUNITY_IMMEDIATE_DELETION_ENABLED');
  // Its menu leads here also while another community is open.
  useEffect(() => use(communityStore).openCommunity(id), [use, id]);
  const [isOpen, setOpen] = useState<'transfer' | 'deletion'>();
  const close = () => setOpen(undefined);
  const candidates = members.filter(member => member.userId !== access.userId && isConfirmedCommunityMember(member));
  const isAlone = !candidates.length && memberRosterCoverage !== 'partial';
  return (
    <>
      <SettingRow
        label={t('ownership.title')}
        hint={t(isAlone ? 'ownership.noCandidate' : 'ownership.description')}
        control={
          <Button disabled={!candidates.length} onClick={() => setOpen('transfer')}>
            {t('ownership.transfer')}
          </Button>
        }
      />
      {canDelete && (
        <SettingRow
          label={tCommon('communityDeletion.title')}
          hint={`${tCommon('communityDeletion.body')} ${tCommon('communityDeletion.irreversible')}`}
          control={
            <Button kind="danger" onClick={() => setOpen('deletion')}>
              {tCommon('communityDeletion.request')}
            </Button>
          }
        />
      )}
      {isOpen === 'transfer' && <TransferDialog community={community} candidates={candidates} onClose={close} />}
      {canDelete && isOpen === 'deletion' && <DeletionDialog community={community} onClose={close} />}
    </>
  );
}
