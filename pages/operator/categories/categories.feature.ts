/*
 * Adds the category review to the operator desks. The screen, the service and the sending function
 * are imported on demand, so that registering the desk does not load them. Admission and the
 * preview of waiting work both go through readQueue.
 */
import { createTranslator } from '#i18n/translation/createTranslator.ts';
import type { Feature } from '#shell/kernel/feature.ts';
import { add } from '#shell/kernel/slot.ts';
import { admitReaders } from '../center/admitReaders.ts';
import { deskLists } from '../center/deskLists.ts';
import { operatorDesks } from '../center/operatorDesks.ts';

/**
 * Names the desk and is also handed to admitReaders, so the two cannot drift apart.
 */
const key = 'businessProfileTaxonomies';
const readQueue = async () => {
  const { categoryReviewService } = await import('./categoryReviewService.ts');
  return deskLists.read('categories', categoryReviewService.listQueue);
};

export const feature: Feature = {
  name: 'categoryReview',
  adds: [
    add(operatorDesks, 15, {
      namespace: 'taxonomies',
      key,
      group: 'business',
      icon: 'list',
      label: locale => createTranslator('operations', locale)('desk.categories'),
      admit: admitReaders(readQueue, key),
      async readWaiting() {
        const answer = await readQueue();
        // A failure is passed on as it is, without a count of zero that would look like an empty
        // queue.
        if (!answer.ok) return answer;
        const { items, total } = answer.data.data;
        // The list begins with the newest, and here comes first what has waited longest.
        const first = items.slice(-5).map(({ revisionId, businessDisplayName, submittedAt }) => ({
          id: revisionId,
          title: businessDisplayName ?? '',
          since: submittedAt,
        }));
        // The total arrives as text and covers the whole queue: "12" becomes 12, while first holds
        // five entries at most.
        return { ok: true, data: { data: { count: Number(total), first }, until: answer.data.until } };
      },
      load: async () => (await import('./ProfileTaxonomyReviewScreen.tsx')).ProfileTaxonomyReviewScreen,
      loadSend: async () => (await import('./categoryReviewService.ts')).sendCategoryDecision,
    }),
  ],
};
