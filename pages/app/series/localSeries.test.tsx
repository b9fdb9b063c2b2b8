import { render, screen, waitFor } from '@testing-library/react';
import { afterEach, expect, test, vi } from 'vitest';
import { setBackendClientOverride } from '#core/backend/supabaseClient.ts';
import { I18nProvider } from '#i18n/translation/I18nProvider.tsx';
import { createQueueTest } from './queueTest.ts';
import { SeriesScreen } from './SeriesScreen.tsx';
import { createSeriesBackend } from './seriesBackend.ts';
import { createSeriesStage } from './seriesStage.ts';

const [viewer, stream] = ['00000000-0000-4000-8000-000000000001', '00000000-0000-4000-8000-000000000002'];
afterEach(() => {
  setBackendClientOverride(undefined);
  vi.unstubAllGlobals();
});

test('a driver opens a stream, moves its queue, and reads what the screen has asked for', async () => {
  const answerQueue = vi.fn(async () => ({ state: 'ADMITTED', viewerCount: 1 }));
  vi.stubGlobal('fixtureQueueRpc', answerQueue);
  const stage = createSeriesStage();
  const { show, hide, emit, counters } = createQueueTest(stage);
  setBackendClientOverride(createSeriesBackend(stage));
  render(
    <I18nProvider locale="en">
      <SeriesScreen stage={stage} />
    </I18nProvider>,
  );
  show(viewer, stream);
  await screen.findByText('Topluluk yayını');
  await waitFor(() => expect(counters()).toMatchObject({ media: 1, join: 1, adReads: 0 }));
  expect(answerQueue).toHaveBeenCalledWith(viewer, 'join_live_watch_queue', stream);
  expect(counters().channels).toBeGreaterThan(0);
  emit(true);
  hide();
  await waitFor(() => expect(counters().channels).toBe(0));
  expect(counters().peakChannels).toBeGreaterThan(0);
});
