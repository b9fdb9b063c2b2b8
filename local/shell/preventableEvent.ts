export type PreventableEvent<Details> = Details & { readonly defaultPrevented: boolean; preventDefault(): void };

/** Electron's event object: a listener may prevent what is about to happen. */
export function preventableEvent<Details extends object>(details: Details): PreventableEvent<Details> {
  let defaultPrevented = false;
  return Object.defineProperties({ ...details } as PreventableEvent<Details>, {
    ...Object.getOwnPropertyDescriptors(details),
    defaultPrevented: { get: () => defaultPrevented, enumerable: true },
    preventDefault: {
      value() {
        defaultPrevented = true;
      },
    },
  });
}
