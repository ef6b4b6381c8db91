import { syncWithOtherTabs } from '../../src/services/session.ts'

// The files of unit tests share their modules, but each gets an empty storage. The app would take that for a login in
// another tab, and the first answer for lost.
syncWithOtherTabs()
