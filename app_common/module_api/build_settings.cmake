# What the client's build decides about the library: set here, or with -D on the command line.
set(VELMO_COMPANY_NAME "Velmo Example Company" CACHE STRING "Legal name of the company that signs the client's files")
set(VELMO_COMPANY_NAME_OLD "Velmo Example Company Limited" CACHE STRING "The same in its older spelling")
set(VELMO_APPLICATION_ID "1000000001" CACHE STRING "Ten digits that salt the names of the preference stores; a change loses them")
set(VELMO_WEB_HOST "meeting.example.com" CACHE STRING "Host of the service's web pages until the server names another")
