/**
 * Every operator other than LESS_THAN, even an unknown one, gives '>'.
 */
export const signOf = (compareOperator: string) => (compareOperator === 'LESS_THAN' ? '<' : '>')
