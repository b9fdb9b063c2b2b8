import type { OperatorDesk } from '../center/operatorDesks.ts';

/** For desks over the lists of `get_root_operations_entry_v2`: which of them the person may open. */
export const admitToCore: OperatorDesk['admit'] = async () =>
  (await import('./rootOperationsReadService.ts')).rootOperationsReadService.getEntry();
