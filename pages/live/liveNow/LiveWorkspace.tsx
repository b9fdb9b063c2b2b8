import { useRef } from 'react';
import { useLoaded } from '#core/loading/useLoaded.ts';
import { useLivePreviews } from '#feed/liveNow/useLivePreviews.ts';
import { useShell } from '#shell/kernel/ShellProvider.tsx';
import { WhenLoaded } from '#shell/notices/WhenLoaded.tsx';
import { ScrollArea } from '#ui/layout/ScrollArea.tsx';
import { Page } from '#ui/layout/Sheet.tsx';
import { Skeleton } from '#ui/lists/Skeleton.tsx';
import { EmptyRoom } from '#ui/notices/EmptyRoom.tsx';
import { homeShares } from '../shares/homeShares.ts';
import { liveScreenShareService } from '../shares/liveScreenShareService.ts';
import { liveNowText } from '../texts/liveNowText.ts';
import { LiveNowCard } from './parts/LiveNowCard.tsx';
import './LiveWorkspace.css';

/** Where people find who is live. */
export function LiveWorkspace() {
  const { t } = liveNowText.useTexts();
  const { navigation } = useShell();
  const shares = useLoaded('all', async () => {
    const answer = await liveScreenShareService.listVisibleLiveShares();
    return answer.ok ? { ok: true, data: answer.data.items } : answer;
  });
  const list = useRef<HTMLUListElement>(null);
  const frames = useLivePreviews(homeShares, list, shares.state === 'there' ? shares.data : []);
  return (
    <Page label={t('title')}>
      <ScrollArea className="live-now">
        <header className="live-now-top">
          <h1>{t('title')}</h1>
        </header>
        <WhenLoaded
          loaded={shares}
          skeleton={<Skeleton shape="card" rows={4} />}
          empty={<EmptyRoom scene="telescope" title={t('empty.title')} text={t('empty.body')} />}
        >
          {all => (
            <ul ref={list} className="live-now-cards">
              {all.map(share => (
                <LiveNowCard
                  key={share.id}
                  share={share}
                  picture={frames.get(share.id)?.url}
                  onWatch={({ id }) => void navigation.open({ view: 'live', liveSessionId: id })}
                />
              ))}
            </ul>
          )}
        </WhenLoaded>
      </ScrollArea>
    </Page>
  );
}
