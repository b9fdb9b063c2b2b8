import type { Attempt } from '../center/sending.ts';
import { rootSupportService, type SupportWriteRequest } from './rootSupportService.ts';
import { type TicketWork, ticketWork } from './ticketWork.ts';

/** What was typed meanwhile is something else, and stays. */
function withoutDone(work: TicketWork, { change, caseId }: SupportWriteRequest): Partial<TicketWork> {
  const done = 'body' in change ? change.body : undefined;
  return {
    ...(change.operation === 'internal_note' && work.note === done && { note: '' }),
    ...(change.operation === 'reply_draft' && work.reply === done && { reply: '' }),
    // To send a saved reply uses up nothing that is written here.
    ...(change.operation !== 'reply_queue' && work.caseId.trim() === (caseId ?? '') && { caseId: '' }),
  };
}

/** Once something is done, what was written for it isn't needed any more. */
export async function sendTicketChange(write: SupportWriteRequest, { shell }: Attempt) {
  const answer = await rootSupportService.carryOut(write);
  if (answer.ok && !shell.hasEnded) {
    const work = shell.use(ticketWork);
    work.change(write.ticketId, withoutDone(work.of(write.ticketId), write));
  }
  return answer;
}
