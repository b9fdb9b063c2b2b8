import { type ReactNode, useEffect, useState } from 'react';
import { bridge } from '#core/bridge/bridge.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { windowControls } from '#shell/entrance/windowControls.ts';
import { BrandMark } from '#ui/brand/BrandMark.tsx';
import { Button } from '#ui/controls/Button.tsx';
import { IconButton } from '#ui/controls/IconButton.tsx';
import { useQuickReply } from './useQuickReply.ts';
import './CompanionFrame.css';

interface CompanionFrameProps {
  title: string;
  /** It has taken the main window's place: the way back is told in words. */
  isHome?: boolean;
  children: ReactNode;
}

/** A small window: its strip moves it, keeps it on top, leads to the main window, and ends it. */
export function CompanionFrame({ title, isHome, children }: CompanionFrameProps) {
  const { t } = useTranslation('messaging');
  const { t: tSetup } = useTranslation('firstLaunch');
  const [isPinned, setPinned] = useState(false);
  const companion = bridge()?.companion;
  useQuickReply();
  useEffect(() => {
    const read = () => void companion?.getPreferences().then(({ alwaysOnTop }) => setPinned(alwaysOnTop));
    read();
    // Each change of them places every window anew.
    return companion?.onSync(({ topic }) => topic === 'preferences' && read());
  }, [companion]);
  useEffect(() => {
    document.title = title;
  }, [title]);

  async function pin() {
    await companion?.setAlwaysOnTop(!isPinned);
    setPinned(!isPinned);
  }
  const wayBack = { icon: 'externalLink', onClick: () => void companion?.returnToMain() } as const;
  return (
    <div className="companion-frame">
      <header>
        <BrandMark size={20} />
        <h1>{title}</h1>
        <IconButton size="s" icon="pin" label={t('companion.pin')} pressed={isPinned} onClick={pin} />
        {!isHome && <IconButton size="s" {...wayBack} label={tSetup('ready.enterZuvan')} />}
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
      {isHome && (
        <footer>
          <Button kind="soft" {...wayBack}>
            {tSetup('ready.enterZuvan')}
          </Button>
        </footer>
      )}
    </div>
  );
}
