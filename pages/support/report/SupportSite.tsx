/*
 * Shows a button that opens the support website, or whatever the caller gave instead when no
 * address is set. The address is read from the remote configuration as a store value, so the
 * button follows when that changes.
 */
import type { ReactNode } from 'react';
import { remoteConfigService } from '#core/flags/remoteConfigService.ts';
import { useSettingsTranslation } from '#core/settings/useSettingsTranslation.ts';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { openOutside } from '#shell/links/openOutside.ts';
import { Button } from '#ui/controls/Button.tsx';
import { pushToast } from '#ui/layers/ToastRegion.tsx';

/** The website of those who help. `otherwise` stands in its place where there is none. */
export function SupportSite({ otherwise }: { otherwise?: ReactNode }) {
  const { t } = useSettingsTranslation();
  const address = useStoreValue(remoteConfigService, ({ urls }) => urls.supportUrl);
  if (!address) return otherwise;
  // The toast appears only if opening the address reports success.
  const open = async () => (await openOutside(address)) && pushToast(t('feedback.supportOpened'), 'success');
  return (
    <Button icon="externalLink" onClick={() => void open()}>
      {t('feedback.openSupport')}
    </Button>
  );
}
