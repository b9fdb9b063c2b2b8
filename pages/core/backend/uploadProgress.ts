type Tell = (share: number) => void;

const followed = new Map<string, Tell>();

/** Who wants to know how much of a file has left this computer while the client's `storage` stores it. */
export const uploadProgress = {
  /** `tell` hears a share from 0 to 1, or nothing where nobody can say. Answers how to stop. */
  follow(bucket: string, path: string, tell: Tell): () => void {
    const address = `/storage/v1/object/${bucket}/${path}`;
    followed.set(address, tell);
    return () => void followed.delete(address);
  },
  find: (address: string): Tell | undefined => followed.get(URL.parse(address)?.pathname ?? ''),
};
