import { createCopyTable } from '#i18n/copy/copyTable.ts';

/** What the management of a community says above its roles and its members. */
export const roleSectionCopy = createCopyTable({
  rolesDescription: [
    'Roles decide what people can see and do here.',
    'Roller, burada kimin neyi görüp yapabileceğini belirler.',
    'Rollen bestimmen, was man hier sehen und tun kann.',
    'Les rôles décident de ce que chacun peut voir et faire ici.',
    'Los roles deciden qué puede ver y hacer aquí cada persona.',
    'I ruoli decidono che cosa si può vedere e fare qui.',
    'As funções decidem o que cada pessoa pode ver e fazer aqui.',
    'Rollen bepalen wat mensen hier kunnen zien en doen.',
    'Role decydują o tym, co można tu zobaczyć i zrobić.',
    'Роли определяют, что здесь можно видеть и делать.',
  ],
  memberRolesDescription: [
    'Give people the roles that fit what they do here.',
    'Herkese burada yaptığı işe uygun roller ver.',
    'Gib allen die Rollen, die zu dem passen, was sie hier tun.',
    'Donne à chacun les rôles qui vont avec ce qu’il fait ici.',
    'Da a cada persona los roles que van con lo que hace aquí.',
    'Dai a ognuno i ruoli adatti a quello che fa qui.',
    'Dá a cada pessoa as funções que combinam com o que faz aqui.',
    'Geef mensen de rollen die passen bij wat ze hier doen.',
    'Nadaj każdemu role pasujące do tego, co tu robi.',
    'Дай каждому роли, которые подходят к его делам здесь.',
  ],
});
