const faces = import.meta.glob<string>('./cast/*.svg', { eager: true, query: '?url', import: 'default' });

const member = (id: string, name: string) => ({ id, name, face: faces[`./cast/${id}.svg`] });

/** The people in the pictures of the first minutes. Nobody has an account of theirs. */
export const cast = {
  mira: member('mira', 'Mira Kowalska'),
  emre: member('emre', 'Emre Yıldız'),
  jonas: member('jonas', 'Jonas Weber'),
  sofia: member('sofia', 'Sofia Ricci'),
  deniz: member('deniz', 'Deniz Akın'),
  kasia: member('kasia', 'Kasia Nowak'),
  elif: member('elif', 'Elif Kaya'),
  noor: member('noor', 'Noor de Vries'),
  otto: member('otto', 'Otto Brandt'),
  ravi: member('ravi', 'Ravi Menon'),
  lena: member('lena', 'Lena Hartmann'),
};

export type CastMember = (typeof cast)[keyof typeof cast];
