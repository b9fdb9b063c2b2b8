import type { DevToolsSession } from '../chromium/DevToolsSession.ts';
import type { HostMessage, PageMessage } from '../page/pageMessages.ts';
import { createStructuredText } from '../page/structuredText.ts';
import { answerInvoke } from './ipcMain.ts';
import { type PageFrames, preloadWorld } from './PageFrames.ts';
import { binding } from './pageScripts.ts';
import type { WebFrameMain } from './WebFrameMain.ts';

const { read, write } = createStructuredText(
  bytes => Buffer.from(bytes.buffer, bytes.byteOffset, bytes.byteLength).toString('base64'),
  text => new Uint8Array(Buffer.from(text, 'base64')),
);

type Question = Extract<PageMessage, { id: number }>;

export interface MessageReceiver {
  askPermission(frame: WebFrameMain, permission: string, details: object): unknown;
  receive(message: Exclude<PageMessage, Question>): void;
}

/** Carries messages between the host and the preload scripts of one page. */
export class PageMessenger {
  #page: DevToolsSession | undefined;
  #frames: PageFrames;
  #sender: { isDestroyed(): boolean };
  #receiver: MessageReceiver;

  constructor(frames: PageFrames, sender: { isDestroyed(): boolean }, receiver: MessageReceiver) {
    this.#frames = frames;
    this.#sender = sender;
    this.#receiver = receiver;
  }

  follow(page: DevToolsSession) {
    this.#page = page;
    page.on('Runtime.bindingCalled', ({ name, payload, executionContextId }) => {
      // Its browser closes a page a little later than the host.
      if (name !== binding || this.#sender.isDestroyed()) return;
      const message = read(payload) as PageMessage;
      if ('id' in message) void this.#answer(message, executionContextId);
      else this.#receiver.receive(message);
    });
    return page.send('Runtime.addBinding', { name: binding, executionContextName: preloadWorld });
  }

  /** As in Electron, a message to a document that isn't there yet is lost. */
  push(channel: string, parameters: unknown[]) {
    this.#tell(this.#frames.preloadContext(this.#frames.main), { kind: 'push', channel, parameters });
  }

  async #answer(question: Question, contextId: number) {
    const { id } = question;
    const context = this.#frames.contextOf(contextId);
    try {
      const result = await this.#decide(question, contextId);
      this.#tell(context, { kind: 'result', id, result });
    } catch (error) {
      const subject = question.kind === 'invoke' ? question.channel : question.permission;
      console.error(`Error occurred in handler for '${subject}':`, error);
      this.#tell(context, { kind: 'failure', id, message: `Error invoking remote method '${subject}': ${error}` });
    }
  }

  #decide(question: Question, contextId: number): unknown {
    const frames = this.#frames;
    const frame = frames.senderOf(contextId);
    if (question.kind === 'permission') {
      return frame && this.#receiver.askPermission(frame, question.permission, question.details);
    }
    const event = {
      type: 'frame',
      sender: this.#sender,
      frameId: frame?.routingId,
      processId: frame?.processId,
      get senderFrame() {
        return frames.senderOf(contextId);
      },
    };
    return answerInvoke(event, question.channel, question.parameters);
  }

  #tell(uniqueContextId: string | undefined, message: HostMessage) {
    if (!uniqueContextId) return;
    const functionDeclaration = 'text => receive(text)';
    const parameters = { functionDeclaration, uniqueContextId, arguments: [{ value: write(message) }] };
    // The document may have been left by now.
    this.#page?.send('Runtime.callFunctionOn', parameters).catch(() => {});
  }
}
