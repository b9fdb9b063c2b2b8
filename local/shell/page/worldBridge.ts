/** A value on its way between two worlds. Every object is wrapped, so that no data can pass for a reference. */
type Parcel =
  | { list: Parcel[] }
  | { record: [string, Parcel][] }
  | { call: number }
  | { promise: number }
  | { error: string }
  | { clone: unknown };

type Message =
  | { kind: 'call'; id: number; parameters: Parcel }
  | { kind: 'forget'; id: number }
  | { kind: 'settle'; id: number; result?: Parcel; error?: Parcel }
  | { kind: 'expose'; name: string; value: Parcel };

type Callable = (...parameters: unknown[]) => unknown;

/**
 * Joins the page's own script world and the preload script's, which share nothing but one node outside the document.
 * The browser copies an event's details from world to world. The platform's parts are taken before page code runs,
 * as pages replace some of them.
 */
export function joinWorlds(
  node: EventTarget,
  own: 'page' | 'preload',
  other: 'page' | 'preload',
  onExpose: (name: string, value: unknown) => void,
) {
  const { apply } = Reflect;
  const { dispatchEvent, addEventListener } = EventTarget.prototype;
  const OwnEvent = CustomEvent;
  const OwnPromise = Promise;
  const { then } = OwnPromise.prototype;
  const detail = Object.getOwnPropertyDescriptor(CustomEvent.prototype, 'detail')?.get as () => unknown;
  const functions = new Map<number, Callable>();
  const promises = new Map<number, { resolve(value: unknown): void; reject(error: unknown): void }>();
  let references = 0;
  let answer: { result?: Parcel; error?: Parcel } = {};

  /** Otherwise whatever a page has ever handed over would stay, with all that it knows. */
  const dropped = new FinalizationRegistry((id: number) => tell({ kind: 'forget', id }));

  const post = (type: string, message: unknown) =>
    apply(dispatchEvent, node, [new OwnEvent(type, { detail: message })]);
  const tell = (message: Message) => post(other, message);

  function pack(value: unknown): Parcel {
    if (typeof value === 'function') {
      functions.set(++references, value as Callable);
      return { call: references };
    }
    if (value === null || typeof value !== 'object') return { clone: value };
    if (value instanceof OwnPromise) {
      const id = ++references;
      apply(then, value, [
        (result: unknown) => tell({ kind: 'settle', id, result: pack(result) }),
        (error: unknown) => tell({ kind: 'settle', id, error: pack(error) }),
      ]);
      return { promise: id };
    }
    if (value instanceof Error) return { error: value.message };
    if (Array.isArray(value)) return { list: value.map(pack) };
    if (Object.prototype.toString.call(value) !== '[object Object]') return { clone: value };
    return { record: Object.entries(value).map(([key, part]) => [key, pack(part)]) };
  }

  function unpack(parcel: Parcel): unknown {
    if ('list' in parcel) return parcel.list.map(unpack);
    if ('record' in parcel) return Object.fromEntries(parcel.record.map(([key, part]) => [key, unpack(part)]));
    if ('error' in parcel) return new Error(parcel.error);
    if ('promise' in parcel) {
      return new OwnPromise((resolve, reject) => promises.set(parcel.promise, { resolve, reject }));
    }
    if ('call' in parcel) {
      const { call: id } = parcel;
      const stub = (...parameters: unknown[]) => call(id, parameters);
      dropped.register(stub, id);
      return stub;
    }
    return parcel.clone;
  }

  function call(id: number, parameters: unknown[]): unknown {
    answer = {};
    tell({ kind: 'call', id, parameters: pack(parameters) });
    const { result, error } = answer;
    if (error) throw unpack(error);
    return result && unpack(result);
  }

  apply(addEventListener, node, [
    own,
    (event: Event) => {
      const message = apply(detail, event, []) as Message;
      if (message.kind === 'call') {
        let reply: typeof answer;
        try {
          const parameters = unpack(message.parameters) as unknown[];
          reply = { result: pack(apply(functions.get(message.id) as Callable, undefined, parameters)) };
        } catch (error) {
          reply = { error: pack(error) };
        }
        post(`${other}-answer`, reply);
      } else if (message.kind === 'forget') {
        functions.delete(message.id);
      } else if (message.kind === 'settle') {
        const promise = promises.get(message.id);
        promises.delete(message.id);
        if (message.error) promise?.reject(unpack(message.error));
        else promise?.resolve(message.result && unpack(message.result));
      } else {
        onExpose(message.name, unpack(message.value));
      }
    },
  ]);
  apply(addEventListener, node, [
    `${own}-answer`,
    (event: Event) => {
      answer = apply(detail, event, []) as typeof answer;
    },
  ]);

  return { expose: (name: string, value: unknown) => void tell({ kind: 'expose', name, value: pack(value) }) };
}
