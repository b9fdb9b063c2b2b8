import { writeNumber } from '#i18n/languages/writeNumber.ts';
import { ListRow } from '#ui/lists/ListRow.tsx';
import { usePlanning } from '../frame/planningContext.ts';
import { displaySeedRecord } from '../plan/seeds.ts';

/** Who takes care of how much. */
export function Team() {
  const { t, locale, plan, search, go } = usePlanning();
  const owners = Map.groupBy(plan.records, record => displaySeedRecord(record, t).owner);
  return [...owners]
    .toSorted(([, some], [, others]) => others.length - some.length)
    .map(([owner, records]) => (
      <ListRow
        key={owner}
        title={owner}
        end={writeNumber(records.length, locale)}
        onClick={() => {
          search(owner);
          go('operations');
        }}
      />
    ));
}
