import { kept } from '#shell/kernel/kept.ts';
import { userBlockingService } from './userBlockingService.ts';

/** Whom the signed-in person has blocked: nothing of them is shown. */
export const blockedUserIds = kept('blockedUserIds', ({ use }) => use(userBlockingService).blockedUserIds);
