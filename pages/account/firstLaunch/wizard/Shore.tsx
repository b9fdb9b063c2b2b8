import type { FirstLaunchStepId } from '#core/settings/firstLaunchPlan.ts';
import { cast } from '../../setup/cast.ts';
import { LandingStage } from '../../setup/Lake.tsx';
import { Guest, Lanterns, TableTop } from '../../setup/Table.tsx';

/** What stands at the near side of the lake: somebody waits at a table, and at the end everybody sits there. */
export function Shore({ step }: { step: FirstLaunchStepId }) {
  if (step === 'welcome')
    return (
      <>
        <Guest of={cast.mira} x={44} y={664} size={196} />
        <TableTop bowls={[300]} drop={16} />
      </>
    );
  if (step === 'personalize') return null;
  if (step === 'desktop') return <TableTop bowls={[]} drop={-48} />;
  if (step !== 'ready') return <LandingStage />;
  return (
    <>
      <Guest of={cast.otto} x={20} y={690} size={118} />
      <Guest of={cast.noor} x={232} y={684} size={116} />
      <Guest of={cast.ravi} x={440} y={690} size={118} />
      <Guest of={cast.jonas} x={122} y={712} size={138} />
      <Guest of={cast.sofia} x={330} y={712} size={138} />
      <Guest of={cast.mira} x={-34} y={736} size={140} />
      <Guest of={cast.lena} x={500} y={734} size={140} />
      <TableTop bowls={[112, 486]} isLit />
      <Lanterns />
    </>
  );
}
