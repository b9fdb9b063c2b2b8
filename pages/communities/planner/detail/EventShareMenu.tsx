import { useState } from 'react';
import { serviceWebOrigin } from '#core/config/serviceAddresses.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { copyWithNotice } from '#shell/notices/copyWithNotice.ts';
import { Button } from '#ui/controls/Button.tsx';
import { Menu } from '#ui/layers/Menu.tsx';
import { publicAddressService } from '../../addresses/publicAddressService.ts';
import type { CommunityEvent } from '../../events/communityEvent.ts';
import { downloadEventIcs, eventPublicUrl } from '../../events/eventIcs.ts';
import { isShareable } from '../../events/eventShareService.ts';

export const loadShareDialog = async () => (await import('./ShareEventDialog.tsx')).ShareEventDialog;

export function EventShareMenu({ event }: { event: CommunityEvent }) {
  const { t } = useTranslation('events');
  const { t: tCommon } = useTranslation('common');
  const { dialogs } = useShell();
  const [anchor, setAnchor] = useState<Element | null>(null);

  async function copyLink() {
    const address = event.communityId ? await publicAddressService.eventAddress(event.id) : undefined;
    await copyWithNotice(address?.ok ? address.data.url : eventPublicUrl(event.id), tCommon('action.copied'));
  }
  const toChannel = {
    icon: 'send',
    label: t('share.toChannel'),
    detail: t('share.toChannelHint'),
    onSelect: () => void dialogs.open(loadShareDialog, { event }),
  } as const;
  return (
    <>
      <Button
        icon="share"
        kind="quiet"
        aria-haspopup="menu"
        aria-expanded={anchor !== null}
        onClick={({ currentTarget }) => setAnchor(currentTarget)}
      >
        {t('share.button')}
      </Button>
      <Menu
        anchor={anchor}
        label={t('share.dialogTitle')}
        onClose={() => setAnchor(null)}
        items={[
          ...(isShareable(event) ? [toChannel] : []),
          {
            icon: 'link',
            label: t('share.copyLink'),
            detail: new URL(serviceWebOrigin).host,
            onSelect: () => void copyLink(),
          },
          {
            icon: 'calendarPlus',
            label: t('share.addToCalendar'),
            detail: '.ics',
            onSelect: () => downloadEventIcs(event, eventPublicUrl(event.id)),
          },
        ]}
      />
    </>
  );
}
