import { useState } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { pushFailure } from '#shell/notices/socialError.ts';
import { WhenFailed } from '#shell/notices/WhenFailed.tsx';
import { Switch } from '#ui/choices/Switch.tsx';
import { clipsText } from '../texts/clipsText.ts';
import { clipsService } from './clipsService.ts';

/** Broadcasters decide whether their viewers may cut clips from the stream. So far only they themselves can cut any. */
export function ViewerClippingPanel({ liveId }: { liveId: string }) {
  const { t } = clipsText.useTexts();
  const settings = useLoaded(liveId, signal => clipsService.readViewerClipping(liveId, signal));
  const [isBusy, setBusy] = useState(false);
  if (settings.state !== 'there') return <WhenFailed loaded={settings} />;
  const { enabled, followersOnly } = settings.data;

  async function save(isAllowed: boolean, isForFollowers: boolean) {
    setBusy(true);
    const answer = await clipsService.setViewerClipping(liveId, isAllowed, isForFollowers);
    setBusy(false);
    if (answer.ok) settings.update(() => answer.data);
    else pushFailure(answer.error);
  }
  return (
    <section className="live-clipping" aria-label={t('clipping')} aria-busy={isBusy}>
      <Switch
        label={t('clipping.all')}
        hint={t('clipping.allHint')}
        checked={enabled}
        disabled={isBusy}
        onChange={isAllowed => void save(isAllowed, followersOnly)}
      />
      <Switch
        label={t('clipping.followers')}
        checked={followersOnly}
        disabled={isBusy || !enabled}
        onChange={isForFollowers => void save(true, isForFollowers)}
      />
    </section>
  );
}
