import { BrowserWindow, type IpcMainInvokeEvent, ipcMain } from 'electron';
import {
  type PlainRequests,
  payloads,
  type RequestName,
  type ResultRequests,
} from '../contract/exchanges/exchanges.ts';
import { plainRules, resultRules, type Sender } from './exchangeRules.ts';
import { type Caller, type Handlers, Refusal } from './handlers.ts';

export type SenderTests = Record<Sender, (event: IpcMainInvokeEvent) => boolean>;

type Answer = (caller: Caller, ...sent: unknown[]) => unknown;

/** The one place where requests of pages arrive: first it is decided who asks, then what was sent, then it is done. */
export function registerIpcHandlers(handlers: Handlers, senders: SenderTests) {
  for (const [name, answer] of Object.entries(handlers) as [RequestName, Answer][]) {
    ipcMain.handle(name, (event, ...sent: unknown[]) =>
      isResultRequest(name)
        ? answerWithResult(name, answer, senders, event, sent)
        : answerPlainly(name, answer, senders, event, sent),
    );
  }
}

const isResultRequest = (name: RequestName): name is keyof ResultRequests => Object.hasOwn(resultRules, name);

/** What a failure tells besides its code. */
const failureFields: Partial<Record<RequestName, object>> = {
  windowIsMaximized: { maximized: false },
  screenCaptureGetSources: { platform: process.platform },
};

async function answerWithResult(
  name: keyof ResultRequests,
  answer: Answer,
  senders: SenderTests,
  event: IpcMainInvokeEvent,
  sent: unknown[],
) {
  const { from, refusal = 'UNTRUSTED_IPC_SENDER', failure } = resultRules[name];
  const refuse = (error: string) => ({ ok: false, native: true, error, ...failureFields[name] });
  if (!senders[from](event)) return refuse(refusal);
  const payload = payloads[name];
  const read = payload ? [payload.read(sent[0])] : [];
  if (payload && read[0] === null) return refuse(payload.refusal);
  try {
    const fields = await answer(callerOf(event, senders[from]), ...read);
    return { ok: true, native: true, ...(fields as object | undefined) };
  } catch (error) {
    if (error instanceof Refusal) return refuse(error.message);
    if (!failure) throw error;
    console.warn(`[${name}]`, error);
    return refuse(failure);
  }
}

function answerPlainly(
  name: keyof PlainRequests,
  answer: Answer,
  senders: SenderTests,
  event: IpcMainInvokeEvent,
  sent: unknown[],
) {
  const rule = plainRules[name];
  if (senders[rule.from](event)) return answer(callerOf(event, senders[rule.from]), ...sent);
  if ('refusal' in rule) return rule.refusal;
  throw new Error('UNTRUSTED_IPC_SENDER');
}

const callerOf = (event: IpcMainInvokeEvent, isTrusted: SenderTests[Sender]): Caller => ({
  contents: event.sender,
  window: BrowserWindow.fromWebContents(event.sender),
  isStillTrusted: () => isTrusted(event),
});
