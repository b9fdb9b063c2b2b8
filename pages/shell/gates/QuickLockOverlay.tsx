import { useTranslation } from '#i18n/translation/useTranslation.ts';
import type { Person } from '../frame/person.ts';
import type { Load } from '../kernel/feature.ts';
import { Lazy } from '../kernel/Lazy.tsx';
import { useShell, useShellValue } from '../kernel/ShellProvider.tsx';
import { service } from '../kernel/service.ts';
import { Curtain } from './Curtain.tsx';
import { quickLock } from './quickLock.ts';

interface QuickLockOverlayProps {
  person: Person;
  onLogout: () => void;
}

/** Provided by the account: lets in whoever knows the password. Until its code has arrived the curtain is all there is. */
export const lockScreen = service<Load<QuickLockOverlayProps>>('lockScreen', async () => () => null);

/** Hides the window while it is locked, from its first picture on. */
export function QuickLockOverlay(props: QuickLockOverlayProps) {
  const { t } = useTranslation('common');
  const { use } = useShell();
  const isLocked = useShellValue(shell => shell.use(quickLock));
  return (
    isLocked && (
      <Curtain label={t('chrome.locked')}>
        <Lazy load={use(lockScreen)} props={props} />
      </Curtain>
    )
  );
}
