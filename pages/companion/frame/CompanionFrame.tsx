import { type ReactNode, useEffect, useState } from 'react';
import { bridge } from '#core/bridge/bridge.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { windowControls } from '#shell/entrance/windowControls.ts';
import { BrandMark } from '#ui/brand/BrandMark.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { useQuickReply } from './useQuickReply.ts';
import './CompanionFrame.css';

/** A small window: its strip moves it, keeps it on top, leads to the main window, and ends it. */
export function CompanionFrame({ title, children }: { title: string; children: ReactNode }) {
  const { t } = useTranslation('messaging');
  const { t: tSetup } = useTranslation('firstLaunch');
  const [isPinned, setPinned] = useState(false);
  const companion = bridge()?.companion;
  useQuickReply();
  useEffect(() => {
    void companion?.getPreferences().then(({ alwaysOnTop }) => setPinned(alwaysOnTop));
  }, [companion]);
  useEffect(() => {
    document.title = title;
  }, [title]);

  async function pin() {
    await companion?.setAlwaysOnTop(!isPinned);
    setPinned(!isPinned);
  }
  return (
    <div className="companion-frame">
      <header>
        <BrandMark size={20} />
        <h1>{title}</h1>
        <IconButton size="s" icon="pin" label={t('companion.pin')} pressed={isPinned} onClick={pin} />
        <IconButton
          size="s"
          icon="externalLink"
          label={tSetup('ready.enterZuvan')}
          onClick={() => void companion?.returnToMain()}
        />
        <IconButton
          size="s"
          icon="minus"
          label={t('companion.minimize')}
          onClick={() => void windowControls.run('minimize')}
        />
        <IconButton
          size="s"
          icon="close"
          label={t('companion.closeWindow')}
          onClick={() => void companion?.closeCurrent()}
        />
      </header>
      {children}
    </div>
  );
}
