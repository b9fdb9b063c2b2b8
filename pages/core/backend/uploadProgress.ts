type Tell = (share: number) => void;

const followed = new Map<string, Tell>();
/** Some places are written to with a permission of their own. */
const storage = /^\/storage\/v1\/object\/(upload\/sign\/)?/;

/** Who wants to know how much of a file has left this computer while the client's `storage` stores it. */
export const uploadProgress = {
  /** `tell` hears a share from 0 to 1, and nothing where nobody can say. Answers how to stop. */
  follow(bucket: string, path: string, tell: Tell): () => void {
    const place = `${bucket}/${path}`;
    followed.set(place, tell);
    return () => void followed.delete(place);
  },
  find: (address: string): Tell | undefined => followed.get(URL.parse(address)?.pathname.replace(storage, '') ?? ''),
};
