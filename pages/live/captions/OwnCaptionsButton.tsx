/*
 * Puts a captions button into the dock and opens the caption panel above it in a popover, with
 * `manage` set so that the broadcaster can decide there. The stream comes from the `ownStream`
 * store; while that holds no id the popover stays empty.
 */
import { useState } from 'react';
import { useStoreValue } from '#core/state/useStoreValue.ts';
import { useTranslation } from '#i18n/translation/useTranslation.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { Popover } from '#ui/layers/Popover.tsx';
import { DockButton } from '#ui/stage/Dock.tsx';
import { ownStream } from '../broadcast/ownStream.ts';
import { LiveCaptionPanel } from './LiveCaptionPanel.tsx';

/** Where the person shows their screen they also decide whether others can read along. */
export function OwnCaptionsButton() {
  const { t } = useTranslation('live');
  const sessionId = useStoreValue(useShell().use(ownStream));
  // The clicked button is both the anchor and the open state: null means closed, which
  // `aria-expanded` reads too.
  const [anchor, setAnchor] = useState<Element | null>(null);
  const label = t('studioNav.captions');
  return (
    <>
      <DockButton
        icon="captions"
        label={label}
        aria-haspopup="dialog"
        aria-expanded={anchor !== null}
        onClick={event => setAnchor(event.currentTarget)}
      />
      <Popover
        anchor={anchor}
        side="top"
        align="center"
        label={label}
        className="live-captions-popover"
        onClose={() => setAnchor(null)}
      >
        {sessionId && <LiveCaptionPanel sessionId={sessionId} manage />}
      </Popover>
    </>
  );
}
