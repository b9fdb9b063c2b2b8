import type { ReactNode } from 'react';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { Icon } from '#ui/icons/Icon.tsx';
import { VersionGate } from './VersionGate.tsx';
import './DesktopFrame.css';

/** Stands around everything that the main window shows, signed in or not. */
export function DesktopFrame({ children }: { children: ReactNode }) {
  const { t } = useTranslation('common');
  return (
    <>
      <div className="shell-small-window" role="status">
        <Icon name="maximize" size="xl" />
        <strong>{t('desktop.optimizedTitle')}</strong>
        <p>{t('desktop.optimizedBody')}</p>
      </div>
      {children}
      <VersionGate />
    </>
  );
}
