const files = import.meta.glob<string>('./pictures/*.svg', { eager: true, query: '?url', import: 'default' });

/** The address of a drawing that stands for a photo. */
export const picture = (name: string): string => files[`./pictures/${name}.svg`] ?? '';

const person = (userId: string, displayName: string, face?: string) => ({
  userId,
  displayName,
  avatarUrl: face && picture(face),
});

// The ids also decide the tints.
export const people = {
  elif: person('elif', 'Elif Kaya', 'elif'),
  mira: person('mira', 'Mira Kowalska', 'mira'),
  emre: person('emre', 'Emre Yıldız', 'emre'),
  sofia: person('sofia', 'Sofia Ricci', 'sofia'),
  jonas: person('jonas', 'Jonas Weber', 'jonas'),
  deniz: person('deniz', 'Deniz Akın', 'deniz'),
  anya: person('anya', 'Аня Волкова', 'anya'),
  noor: person('noor', 'Noor de Vries', 'noor'),
  ines: person('ines', 'Inés Prado', 'ines'),
  leyla: person('leyla2', 'Leyla Şen'),
  tomas: person('tomas', 'Tomás Ferreira'),
  owl: person('owl3', 'Build Owl'),
  hugo: person('hugo1', 'Hugo Lambert'),
  kasia: person('kasia2', 'Kasia Nowak'),
};

export const places = {
  aurora: { id: 'aurora6', name: 'Aurora' },
  pixel: { id: 'pixel1', name: 'Pixel Foundry' },
  neva: { id: 'neva2', name: 'Нева' },
  camp: { id: 'camp', name: 'Kamp Ateşi', avatarUrl: picture('peaks') },
  forest: { id: 'forest', name: 'Orman Yürüyüşü', avatarUrl: picture('forest') },
  rosa: { id: 'rosa4', name: 'Casa Rosa' },
  harbour: { id: 'harbour', name: 'Harbour Sailing', avatarUrl: picture('harbour') },
};
