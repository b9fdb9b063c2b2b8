import type { Shell } from '#shell/kernel/shell.ts';
import { centerRouteKey } from './centerRouteKey.ts';
import { type OperatorDesk, operatorDesks } from './operatorDesks.ts';

/** The desk of this id, whoever may open it. */
export const findDesk = ({ features }: Pick<Shell, 'features'>, id: string | undefined): OperatorDesk | undefined =>
  features.entriesOf(operatorDesks).find(one => centerRouteKey(one) === id);
