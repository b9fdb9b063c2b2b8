import { lookRegularly } from '#core/realtime/lookRegularly.ts';
import { createStore } from '#core/state/store.ts';
import { whileWatched } from '#core/state/whileWatched.ts';
import { kept } from '#shell/kernel/kept.ts';
import { type FeaturedCreators, supportLeagueService } from './supportLeagueService.ts';

const pause = 60_000;

/** The places of this month's five most supported creators, by their ids. Nobody's while they can't be read. */
export const leagueWinners = kept('leagueWinners', () => {
  const winners = createStore<FeaturedCreators>(new Map());
  async function read() {
    const answer = await supportLeagueService.listFeatured();
    winners.set(answer.ok ? answer.data : new Map());
  }
  return whileWatched(winners, () => {
    void read();
    return lookRegularly(read, pause);
  });
});
