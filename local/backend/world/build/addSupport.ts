import type { Services } from '../../core/module.ts';
import { live_kivo_support, monthStart } from '../../modules/creator/league.ts';
import { creators, personOf } from '../creators.ts';
import { scatter } from '../scatter.ts';
import { strangerAt } from '../strangers.ts';

/** Some moment of a month that is over, or of this one until now. */
function timeIn(monthsAgo: number, part: number): string {
  const start = Date.parse(monthStart(monthsAgo));
  const end = monthsAgo ? Date.parse(monthStart(monthsAgo - 1)) : Date.now();
  return new Date(start + part * (end - start)).toISOString();
}

/** What viewers have given creators in this month and the two before it. */
export function addSupport({ db }: Services, strangers: number): void {
  const next = scatter(23);
  for (const plan of creators) {
    const { id: creator_user_id } = personOf(plan);
    for (const monthsAgo of [0, 1, 2]) {
      const supporters = Math.floor(next() * 9);
      const first = Math.floor(next() * strangers);
      for (let number = 0; number < supporters; number += 1) {
        const { id: supporter_user_id } = strangerAt((first + number * 7) % strangers);
        if (supporter_user_id === creator_user_id) continue;
        db(live_kivo_support).insert({
          creator_user_id,
          supporter_user_id,
          month_start: monthStart(monthsAgo),
          category: plan.categories[0]!,
          points: 50 * (1 + Math.floor(next() * 30)),
          is_name_hidden: next() < 0.2,
          created_at: timeIn(monthsAgo, next()),
        });
      }
    }
  }
}
