/** A table of text constants, each of them its own name. */
type SelfNamed<Name extends string> = { readonly [N in Name]: N }

export function selfNamed<const Name extends string>(names: readonly Name[]): SelfNamed<Name> {
  return Object.fromEntries(names.map((name) => [name, name])) as SelfNamed<Name>
}
